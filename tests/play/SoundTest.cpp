/*
 * Checks which music and sounds play by place, hour and event. startAt() sets the hour before the
 * game starts, since the start decides between day and night, and visitNeighbour() then walks to a
 * friend and back with the expected tune.
 */
#include <ctime>

#include "boatOrder/BoatOrder.h"
#include "tests/play/Fixture.h"

namespace {

class SoundPlayTest : public PlayTest {
 protected:
  // Keeps the date and the minutes and changes only the local hour: 9:41 with hour 12 becomes
  // 12:41.
  void startAt(int hour) {
    const auto day = static_cast<std::time_t>(now);
    std::tm time = *std::localtime(&day);
    time.tm_hour = hour;
    now = static_cast<double>(std::mktime(&time));
    startGame();
  }
  // And comes back, by the map of friends.
  void visitNeighbour(const std::string& tune) {
    // Checked three times: before leaving, at the friend's, and back home. The map of friends has
    // its own tune in between, so the restaurant's must really start again.
    const std::string runs = "\nexpect-music " + tune + "\n";
    play(runs + R"(
      press btnSocial
      frames 6
      press btnFriends
      frames 10
      expect-music _bgm_intro
      press btnSearch
      frames 5
      tap 448 398
      type "보름"
      press btnSearch
      wait btnVisit
      press btnVisit
      wait btnHome
      frames 5)" +
         runs +
         "press btnHome\nframes 5\nexpect-music _bgm_intro\npress btnClose\nframes 5\npress btnClose\nframes "
         "5" +
         runs);
  }
};

TEST_F(SoundPlayTest, EachPlaceAndHourHasItsTune) {
  startAt(12);
  play("expect-music title");
  playFile("new_player.play");
  visitNeighbour("main_day");

  startAt(20);
  play("expect-music title\nwait btnGold 20\nframes 10\npress btnClose\nframes 5");
  visitNeighbour("main_night");
}

// Whoever plays across six in the evening keeps the daylight, and the day's tune.
TEST_F(SoundPlayTest, TheLightOfTheStartStays) {
  startAt(17);
  playFile("new_player.play");
  // Two hours on from 17 is 19 o'clock, past six, while the game keeps running.
  host->clock().set(host->clock().now() + 2 * 3600);
  visitNeighbour("main_day");
  EXPECT_EQ(BoatOrder::pictureOf(1).find("_n"), std::string::npos);
}

// One script, since the sounds depend on each other: what is cooked must be done before it can be
// moved, and served before it is paid.
TEST_F(SoundPlayTest, ADishIsHeardFromTheOvenToTheTill) {
  startGame();
  playFile("new_player.play");
  play(R"(
    wait btnBalloon01 20
    frames 10
    press balloon01Clicked
    expect-sound guest_w_best
    wait btnCook
    frames 10
    press btnCook
    frames 10
    expect-sound cook_pot1
    press btnClose
    frames 1200
    expect-sound cook_done

    press balloon02Clicked
    wait btnLeft
    press btnLeft
    frames 5
    tap 751 515
    frames 5
    expect-sound food_move

    # Guests come from the street, are served, and pay.
    frames 2000
    expect-sound food_move
    frames 2000
    expect-sound calculating02)");
}

}  // namespace
