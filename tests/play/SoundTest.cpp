#include <ctime>

#include "Kelpmoor.h"
#include "social/Visit.h"
#include "tests/play/Fixture.h"
#include "user/UserManager.h"

namespace {

class SoundPlayTest : public PlayTest {
 protected:
  void startAt(int hour) {
    const auto day = static_cast<std::time_t>(now);
    std::tm time = *std::localtime(&day);
    time.tm_hour = hour;
    now = static_cast<double>(std::mktime(&time));
    startGame();
  }
};

TEST_F(SoundPlayTest, EachPlaceAndHourHasItsTune) {
  startAt(12);
  play("expect-music title");
  playFile("new_player.play");
  play(
      "expect-music main_day\npress btnSocial\nframes 6\npress btnFriends\nframes 10\nexpect-music "
      "_bgm_intro\n"
      "press btnClose\nframes 5\nexpect-music main_day");

  startAt(20);
  play("expect-music title\nwait btnGold 20\nexpect-music main_night");
  Visit::to(m_kelpmoor->userManager->userInfo->userId, VisitFrom::SEARCH);
  play("wait btnHome\nexpect-music main_night\npress btnHome\nframes 5\nexpect-music main_night");
}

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
    tap 760 640
    frames 5
    expect-sound food_move

    # Guests come from the street, are served, and pay.
    frames 2000
    expect-sound food_move
    frames 2000
    expect-sound calculating02)");
}

}  // namespace
