/*
 * Changes settings, profile and photo through the game's own screens, starts the game again and
 * checks that the choices are still there. The language is the parameter of the settings tests.
 * comeBack() is the restart, and options() takes a snapshot of values that can be compared across
 * it.
 */
#include <map>

#include "Kelpmoor.h"
#include "app/Text.h"
#include "common/Option.h"
#include "engine/node/Sprite.h"
#include "shop/StatusBar.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"

namespace {

class SettingsPlayTest : public PlayTest, public testing::WithParamInterface<const char*> {
 protected:
  void comeBack() {
    startGame(GetParam());
    play("wait btnGold 20\nframes 20");
  }
  // Copies the values, so that a snapshot outlives the game it was taken from. The names tell in a
  // failure which option it was.
  static std::map<std::string, int> options() {
    const Option& option = *m_kelpmoor->option;
    return {{"noti", option.noti},
            {"foodNoti", option.foodNoti},
            {"socialNoti", option.socialNoti},
            {"etcNoti", option.etcNoti},
            {"serverTouch", option.serverTouch},
            {"foodtableAlert", option.foodtableAlert},
            {"interiorTouch", option.interiorTouch},
            {"friendInteriorTouch", option.friendInteriorTouch},
            {"music", option.music},
            {"soundEffect", option.soundEffect},
            {"soundCashier", option.soundCashier},
            {"friendRequest", option.friendRequest},
            {"season", option.season},
            {"snow", option.snow},
            {"title", option.title},
            {"lang", option.lang}};
  }
};

TEST_P(SettingsPlayTest, AllThatWasChosenIsThereAfterARestart) {
  startGame(GetParam());
  playFile("new_player.play");
  // Written to the players' file, so it comes before the restart that loads the record.
  changeRecord(playersFile(), player().userId, {{"cash", "1100"}});
  comeBack();
  const std::map<std::string, int> before = options();
  playFile("settings.play");
  const std::map<std::string, int> chosen = options();
  // The script must change all 16 options. One that kept its value would pass the comparison after
  // the restart without proving anything.
  for (const auto& [name, value] : before) EXPECT_NE(chosen.at(name), value) << name;

  comeBack();
  EXPECT_EQ(options(), chosen);
  play(R"(
    expect-state nickName "미나 미 2"
    expect-state greeting "어서오세요 Welcome"
    expect-state iconBg 2
    expect-state icon 29
    press btnLevel
    frames 5
    expect layerTimerNumber
  )");
}

// Nothing else is changed here, so no other setting can cause the season to be saved along with
// it.
TEST_P(SettingsPlayTest, ASingleChangeIsKeptToo) {
  startGame(GetParam());
  playFile("new_player.play");
  comeBack();
  play("press btnLevel\nframes 5\npress btnSettings\nframes 5\npress btnFall\nframes 5");
  comeBack();
  EXPECT_EQ(m_kelpmoor->option->season, 2);
}

// At the next start it would be none, and the mission for a greeting unfinished again.
TEST_P(SettingsPlayTest, BlanksAreNoGreeting) {
  startGame(GetParam());
  playFile("new_player.play");
  comeBack();
  // A reference, so both checks below see the current greeting. It holds because the game isn't
  // restarted in between.
  const std::string& greeting = player().greeting;
  const std::string write = "tap 438 330\ntype \"{}\"\npress btnSave\nframes 10\npress btnConfirm\nframes 5";
  play("press btnLevel\nframes 5\n" + app::fill(write, "  "));
  EXPECT_EQ(greeting, "");
  // The blank at the end is cut off before the greeting is kept.
  play(app::fill(write, "Hello! "));
  EXPECT_EQ(greeting, "Hello!");
}

INSTANTIATE_TEST_SUITE_P(Languages, SettingsPlayTest, testing::Values("en", "ko"));

// What the phone's album gives is seen by others, and after a restart.
TEST_F(PlayTest, APhotoComesFromTheAlbumAndStays) {
  startGame();
  playFile("new_player.play");
  changeRecord(playersFile(), player().userId, {{"level", "20"}});
  startGame();
  // The screenshot taken here serves as the album's picture further down.
  play("wait btnGold 20\nframes 20\nshot photo.png\npress btnLevel\nframes 5\npress btnPhoto\nframes 5");
  // The first attempt must end in the connection message; the same steps then succeed with the
  // server back.
  stopServer();
  play("press btnPhotoChange\njava YoskaKelpmoor2 photoAlbumSelected @photo.png 0\nwait \"connect\"");
  play("press btnConfirm");
  startServer();
  play(R"(
    press btnPhotoChange
    java YoskaKelpmoor2 photoAlbumSelected @photo.png 0
    frames 5
    press photoClicked
    press btnConfirm
    frames 5
    expect-state profile 1
    expect-state photo 1
  )");
  startGame();
  play("wait btnGold 20\nframes 20\nexpect-state photo 1\nexpect-state profile 1");
  // The picture is expected at half the frame's width and height.
  const engine::Size half{frameSize.width / 2, frameSize.height / 2};
  EXPECT_EQ(statusBar()->find<engine::Sprite>("sprBlank")->size(), half) << "no larger than it is shown";
}

}  // namespace
