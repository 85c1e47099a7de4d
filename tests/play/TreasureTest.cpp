/*
 * Lets a treasure pile grow in the shop, finds it with a tap, and checks that neither a new start
 * nor a long sleep brings it out of step.
 */
#include "Kelpmoor.h"
#include "shop/MyShop.h"
#include "tests/play/Cook.h"
#include "tests/play/Fixture.h"
#include "user/UserManager.h"

namespace {

class TreasurePlayTest : public PlayTest {
 protected:
  std::size_t piles() const { return m_kelpmoor->myShop->treasureList.size(); }
};

TEST_F(TreasurePlayTest, OneGrowsInHalfAnHourAndIsFoundOnce) {
  startGame();
  playFile("new_player.play");
  // None after 35,000 frames and one after 36,100: the pile must come in between.
  play("frames 35000");
  EXPECT_EQ(piles(), 0U);
  play("frames 1100");
  ASSERT_EQ(piles(), 1U);

  startGame();
  play("wait btnGold 20\nframes 20");
  ASSERT_EQ(piles(), 1U) << "it still lies there";
  // Read before the tap, to compare with afterwards.
  const int exp = player().exp;
  play("tap " + Cook::placeOfPile() + "\nframes 200");
  EXPECT_EQ(piles(), 0U);
  EXPECT_GE(player().exp, exp + 5);

  startGame();
  play("wait btnGold 20\nframes 20");
  EXPECT_EQ(piles(), 0U);
}

// With no room for another the timer runs on, also while the machine sleeps.
TEST_F(TreasurePlayTest, AfterADayAsleepTheNextOneTakesItsTimeAgain) {
  startGame();
  playFile("new_player.play");
  // One second past the player's midnight.
  host->clock().set(player().tomorrow - player().timeDiff + 1);
  play("frames 20");
  closeCalendar();
  ASSERT_EQ(piles(), 1U);
  // A single jump of 23 hours and 15 minutes, 83,700 seconds, with no frame played in between.
  host->clock().set(host->clock().now() + 23 * 3600 + 900);
  // One frame runs at the new time before the tap.
  play("frames 1\ntap " + Cook::placeOfPile() + "\nframes 200");
  EXPECT_EQ(piles(), 0U);
  const std::string log = serverLog();
  EXPECT_EQ(log.find("refused"), log.npos) << log;
}

}  // namespace
