/*
 * Checks what a player is told when they can't pay a price: how much is missing, in which words,
 * and what they can do about it. Each check sets the player's funds and calls offer(), which runs
 * canPay(), reads the popup and closes it again. The first line of the question is returned, and
 * the remainder is kept in rest.
 */
#include <algorithm>

#include "engine/node/Label.h"
#include "setting/PurchaseManager.h"
#include "tests/game/GameFixture.h"
#include "user/Payment.h"

namespace {

class OffersTest : public GameTest {
 protected:
  // What the player is asked before a purchase of that price; nothing when they can pay.
  std::string offer(rules::Good good, int price) {
    const bool isRich = canPay({{good, price}});
    EXPECT_EQ(isRich, !find("btnConfirm"));
    const engine::Label* question = find<engine::Label>("ttf");
    const std::string text = question ? question->text() : "";
    game->closePopup();
    step();
    // Without a line break find() gives npos, and substr() would throw for it; min() turns it into
    // the length, which yields an empty rest. With a break, rest starts with the break itself.
    rest = text.substr(std::min(text.find('\n'), text.size()));
    return text.substr(0, text.find('\n'));
  }

  std::string rest;  // of that question
  engine::Ref<MyShop> shop = openBareShop();
  UserInfo& player = *game->userManager->userInfo;
};

TEST_F(OffersTest, WhoCannotPayLearnsHowMuchIsMissing) {
  player.gold = 999.5;
  EXPECT_EQ(offer(rules::GOLD, 1000), "You need 0.5 more Gold.");
  player.gold = 1000;
  EXPECT_EQ(offer(rules::GOLD, 1000), "");
  EXPECT_EQ(offer(rules::VIRORU, 1500), "You need 1,500 more viroru.");
  // With no ticket at all the number is left out. With one of three, the text names the missing 3
  // - 1 = 2.
  EXPECT_EQ(offer(rules::LOTTERY_TICKET, 3), "You have no lottery ticket.");
  player.gacha = 1;
  EXPECT_EQ(offer(rules::LOTTERY_TICKET, 3), "You need 2 more lottery tickets.");
  speakKorean();
  EXPECT_EQ(offer(rules::GIFT_CARD, 1200), "상품권 1,200장이 부족합니다.");
}

TEST_F(OffersTest, GiftCardsAreOfferedOnlyWhereAStoreSellsThem) {
  EXPECT_EQ(offer(rules::GIFT_CARD, 5), "You need 5 more gift cards.");
  EXPECT_NE(rest.find("attendance calendar"), std::string::npos) << rest;
  // The line after the break depends on the store's product list: before it arrives the calendar
  // is recommended, afterwards a purchase is offered.
  game->purchaseManager->onCompleteProductInfo(
      true, R"({"products":[{"itemCode":"giftcard_1","cost":"0.10 USD"}]})");
  EXPECT_EQ(offer(rules::GIFT_CARD, 5), "You need 5 more gift cards.");
  EXPECT_EQ(rest, "\nDo you want to buy it?");
}

}  // namespace
