/*
 * Plays through a new player's scripts in each language, then starts the game again and checks
 * that nothing is handed out a second time. A further test measures the font of an event's page on
 * a larger frame.
 */
#include "Kelpmoor.h"
#include "engine/system/NativeViews.h"
#include "tests/play/Fixture.h"
#include "user/UserManager.h"

namespace {

class FirstDayTest : public PlayTest, public testing::WithParamInterface<const char*> {
 protected:
  // Joins the amounts and the coupon pieces into one string, so a single comparison covers them
  // all and a failure prints both sides.
  std::string belongings() const {
    std::string all;
    for (const char* name : {"gold", "cash", "diamond", "gacha", "freeGacha", "giftCard", "scroll"})
      all += state(name) + " ";
    for (const int pieces : player().coupon) all += std::to_string(pieces);
    return all;
  }
};

// On the weekend of a coupon.
TEST_P(FirstDayTest, BringsAllOfItOnce) {
  now = 1'800'705'600;
  startGame(GetParam());
  for (const char* script : {"new_player", "collection", "mailbox", "events", "lottery"})
    playFile(std::string(script) + ".play");
  const std::string had = belongings();

  startGame(GetParam());
  // sprFrame belongs to the calendar of a day's first login, so it must not come up again at this
  // second one.
  play("wait btnGold 20\nframes 20\nexpect-not sprFrame\nexpect-not balloonClicked");
  EXPECT_EQ(belongings(), had);
  EXPECT_EQ(player().newCnt.present, 0);
  play("press btnEvent\nframes 10\nexpect sprCheck\nexpect-not btnEnter");
}

INSTANTIATE_TEST_SUITE_P(Languages, FirstDayTest, testing::Values("ko", "en"),
                         [](const auto& test) { return std::string(test.param); });

using EventPlayTest = PlayTest;

TEST_F(EventPlayTest, ItsDetailsAreLegibleOnAFineScreen) {
  frameSize = {2400, 1080};
  startGame();
  playFile("new_player.play");
  play("press btnEvent\nframes 10\npress btnView#1\nframes 5");
  const engine::NativeViews::View* page = host->nativeViews().find("web");
  ASSERT_TRUE(page);
  EXPECT_EQ(page->fontSize, 30);
}

}  // namespace
