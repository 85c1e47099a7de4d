#include "engine/node/Label.h"
#include "tests/game/GameFixture.h"

namespace {

class OffersTest : public GameTest {
 protected:
  // What the player is asked before a purchase of that price; nothing when they can pay.
  std::string offer(bool (MyShop::*check)(engine::Node*, int), int price) {
    const bool canPay = (shop->*check)(scene, price);
    EXPECT_EQ(canPay, !find("btnConfirm"));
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
  EXPECT_EQ(offer(&MyShop::checkGold, 1000), "You need 0.5 more Gold.");
  player.gold = 1000;
  EXPECT_EQ(offer(&MyShop::checkGold, 1000), "");
  EXPECT_EQ(offer(&MyShop::checkCash, 1500), "You need 1,500 more viroru.");
  EXPECT_EQ(offer(&MyShop::checkGacha, 3), "You have no lottery ticket.");
  player.gacha = 1;
  EXPECT_EQ(offer(&MyShop::checkGacha, 3), "You need 2 more lottery tickets.");
  speakKorean();
  EXPECT_EQ(offer(&MyShop::checkGiftCard, 1200), "상품권 1,200장이 부족합니다.");
}

}  // namespace
