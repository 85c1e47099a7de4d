/*
 * Checks that the free draw of a new player is spent for good: what they own after it is the same
 * when the game starts again.
 */
#include "Kelpmoor.h"
#include "deco/FloorAcc.h"
#include "shop/MyShop.h"
#include "tests/play/Cook.h"
#include "tests/play/Fixture.h"
#include "user/UserManager.h"

namespace {

class LotteryPlayTest : public PlayTest, public testing::WithParamInterface<const char*> {
 protected:
  std::string belongings() const {
    std::string all;
    for (const char* name : {"gold", "cash", "diamond", "gacha", "freeGacha"}) all += state(name) + " ";
    for (const int pieces : player().coupon) all += std::to_string(pieces);
    return all;
  }
};

TEST_P(LotteryPlayTest, ANewPlayerDrawsForFreeOnce) {
  startGame(GetParam());
  playFile("new_player.play");
  playFile("lottery.play");
  const std::string drawn = belongings();
  startGame(GetParam());
  // The balloon must not come back, as it would offer another free draw.
  play("wait btnGold 20\nframes 20\nexpect-not balloonClicked");
  EXPECT_EQ(belongings(), drawn);
}

INSTANTIATE_TEST_SUITE_P(Languages, LotteryPlayTest, testing::Values("en", "ko"));

}  // namespace
