#include "engine/node/Label.h"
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
    return text.substr(0, text.find('\n'));
  }

  engine::Ref<MyShop> shop = openBareShop();
  UserInfo& player = *game->userManager->userInfo;
};

TEST_F(OffersTest, WhoCannotPayLearnsHowMuchIsMissing) {
  player.gold = 999.5;
  EXPECT_EQ(offer(rules::GOLD, 1000), "You need 0.5 more Gold.");
  player.gold = 1000;
  EXPECT_EQ(offer(rules::GOLD, 1000), "");
  EXPECT_EQ(offer(rules::VIRORU, 1500), "You need 1,500 more viroru.");
  EXPECT_EQ(offer(rules::LOTTERY_TICKET, 3), "You have no lottery ticket.");
  player.gacha = 1;
  EXPECT_EQ(offer(rules::LOTTERY_TICKET, 3), "You need 2 more lottery tickets.");
  speakKorean();
  EXPECT_EQ(offer(rules::GIFT_CARD, 1200), "상품권 1,200장이 부족합니다.");
}

}  // namespace
