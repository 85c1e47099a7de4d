/*
 * Decorates a dish through a script and checks that guests pay more for it and that the decoration
 * survives a restart. plate() gives the decoration as text, which makes the states before and
 * after comparable.
 */
#include "Kelpmoor.h"
#include "character/guest/GuestInfo.h"
#include "cookbook/CookBookInfoManager.h"
#include "shop/MyShop.h"
#include "tests/play/Cook.h"
#include "tests/play/Fixture.h"
#include "user/UserManager.h"

namespace {

class SideDishPlayTest : public PlayTest, public testing::WithParamInterface<const char*> {
 protected:
  static std::string plate() {
    return CookBookInfoManager::foodDecoInfoToXml2(
        m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(0, 0, 0));
  }
  // Sooner or later a guest takes that dish; the other one costs more.
  bool isPaid(int price) {
    // At most 300 rounds of 20 frames, 6000 in all. The payment must match exactly, so a guest
    // with the other dish doesn't count.
    for (int second = 0; second < 300; ++second) {
      for (const auto& guest : m_kelpmoor->myShop->guestList)
        if (guest->payment == price) return true;
      play("frames 20");
    }
    return false;
  }
};

TEST_P(SideDishPlayTest, GuestsPayMoreForADecoratedPlate) {
  startGame(GetParam());
  playFile("new_player.play");
  playFile("side_dish.play");
  const std::string left = plate();
  EXPECT_NE(left.find("x='100' y='130' f='1' r='1' t='18'"), std::string::npos) << left;
  EXPECT_TRUE(isPaid(Cook::PRICE + 1));

  startGame(GetParam());
  play("wait btnMain 20");
  EXPECT_EQ(plate(), left);
}

INSTANTIATE_TEST_SUITE_P(Languages, SideDishPlayTest, testing::Values("en", "ko"));

}  // namespace
