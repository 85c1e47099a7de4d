/*
 * Plays through what a player can do with an account: delete it, carry it to another device with a
 * code, and link it to a sign-in. The tests drive the game with scripts, and between two starts
 * they edit the server's record of player 1 or remove the local settings, so that the next start
 * meets a changed world. Endings are judged by the game's state, such as userId or gold, and by
 * the buttons that a script expects to find.
 */
#include "Kelpmoor.h"
#include "engine/system/Desktop.h"
#include "engine/system/Settings.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"

namespace {

class AccountPlayTest : public PlayTest, public testing::WithParamInterface<const char*> {
 protected:
  void openRestaurant() {
    // The parameter is the language, "en" or "ko", so each test of this suite runs once in both.
    startGame(GetParam());
    play("wait btnGold 20\nframes 20");
  }
  // It knows nobody yet.
  void takeAnotherDevice() {
    // The game has to end first, as a running one could still write the settings that are removed
    // next.
    endGame();
    std::filesystem::remove(folder.path + "settings");
  }
};

TEST_P(AccountPlayTest, WhoDeletesTheAccountBeginsAnew) {
  startGame(GetParam());
  playFile("new_player.play");
  play("expect-state userId 1");
  playFile("delete_account.play");
  playFile("new_player.play");
  // The first new player was given userId 1, so another number shows that the deleted account
  // wasn't simply opened again.
  EXPECT_NE(state("userId"), "1");
}

TEST_P(AccountPlayTest, AnAccountMovesFromThePartnersEditionToAnotherDevice) {
  startGame(GetParam());
  playFile("new_player.play");
  // The server's record and the local settings get the same kakaoId, so that the next start finds
  // player 1 by it. Level 21 is the mark by which the account is known again on the other device.
  changeRecord(playersFile(), 1, {{"kakaoId", "k-mina"}, {"level", "21"}});
  host->settings().setInt("server", 1);
  host->settings().setText("kakaoId", "k-mina");
  host->settings().save();
  openRestaurant();
  playFile("export_account.play");
  const std::string code = host->desktop().clipboard();
  EXPECT_EQ(code, state("accountCode"));
  // After 12000 frames the time label is gone and the export button is back, so a second press is
  // possible. The code read after it is the one that counts; the earlier one is kept to be tried
  // as well.
  play("frames 12000\nexpect btnExport\nexpect-not labelTime\npress btnExport\nframes 2");

  const std::string current = state("accountCode");
  takeAnotherDevice();
  startGame(GetParam());
  playFile("new_player.play");
  play("press btnLevel\nframes 5\npress btnAccount\nframes 2\npress btnImport\nframes 5");
  const auto enter = [&](const std::string& text) {
    play("press btnConfirm\nexpect ttf\npress btnConfirm\ntap 690 186\ntype \"" + text +
         "\"\npress btnConfirm\nframes 2");
  };
  // The earlier code leads to a message and back to the input, which is closed and opened anew for
  // the next attempt.
  enter(code);
  play("expect ttf\npress btnConfirm\nexpect editCode\npress btnClose\npress btnImport\nframes 5");
  // The spaces around the code are intended: a code that was pasted with them must still be
  // accepted.
  enter(" " + current + " ");
  play(R"(
    expect labelNickname
    press btnConfirm
    expect ttf
    press btnConfirm
    wait layerProgress 5
    wait btnGold 20
    expect-state userId 1
    expect-state level 21
  )");
}

INSTANTIATE_TEST_SUITE_P(Languages, AccountPlayTest, testing::Values("en", "ko"));

// Nobody can leave before the earnings are saved. What the server refuses is lost, and nothing that comes
// after.
TEST_F(PlayTest, TheGameBeginsAnewWhenItsEarningsCantBeSaved) {
  startGame();
  playFile("new_player.play");
  play("frames 1200");
  restartServer({"refuse 1013 7000 x1"});
  const char* leaving =
      "press btnLevel\nframes 5\npress btnAccount\npress btnDelete\npress btnConfirm\nframes 2";
  play(leaving);
  play("expect \"Refused for a test.\"\npress btnConfirm\nwait layerProgress 5\nwait btnGold 20\nframes 20");
  // A popup may or may not have come up here, so a script that fails is no failure of the test.
  tryToPlay("press btnConfirm");  // what was sold meanwhile
  play("frames 1200");
  // Earned after the refusal, so the next start must bring at least this much. It may be more, as
  // the restaurant can go on selling.
  const double gold = std::stod(state("gold"));

  leave();
  startGame();
  play("wait btnGold 20\nframes 20");
  EXPECT_GE(std::stod(state("gold")), gold);
  tryToPlay("press btnConfirm");
  play("frames 20");
  // This time the server refuses nothing, and the same steps lead to the start page.
  play(leaving);
  play("wait btnStart 5");
}

// A sign-in that the phone's Java side answers.
TEST_F(PlayTest, ASignInIsLinkedTakenFromAnotherAccountAndGivenUp) {
  startGame();
  playFile("new_player.play");
  // The Google account is tied to player 1. With the settings removed, the next start makes
  // another player, for whom "g-mina" is already taken.
  changeRecord(playersFile(), 1, {{"googleId", "g-mina"}});
  endGame();
  std::filesystem::remove(folder.path + "settings");
  startGame();
  playFile("new_player.play");
  // Cancelling must leave googleId empty, while confirming the same answer takes the link over.
  // The last part links Facebook, logs out and signs in from the start page, where the same
  // facebookId must be found again.
  play(R"(
    press btnLevel
    frames 5
    press btnAccount
    press btnApple
    expect "Not available on the Android device."
    press btnConfirm
    press btnFacebook
    java FacebookLogin onCompleteFacebookLogin "" ""
    expect "Facebook login was canceled or failed."
    press btnConfirm
    press btnGoogle
    java GoogleSignIn onCompleteGoogleSignIn "g-mina" "Mina" ""
    expect "We have found an account that is connected to your Google account."
    press btnCancel
    expect-state googleId ""
    expect-not btnLogout
    press btnGoogle
    java GoogleSignIn onCompleteGoogleSignIn "g-mina" "Mina" ""
    press btnConfirm
    expect "Connected to your Google account."
    press btnConfirm
    expect-state googleId g-mina
    expect btnLogout
    press btnGoogle
    press btnConfirm
    expect "Disconnected from your Google account."
    press btnConfirm
    expect-state googleId ""
    expect-not btnLogout
    press btnFacebook
    java FacebookLogin onCompleteFacebookLogin "f-mina" ""
    press btnConfirm
    press btnLogout
    press btnConfirm
    wait btnStart 5
    press btnStart
    press btnFacebook
    java FacebookLogin onCompleteFacebookLogin "f-mina" ""
    wait btnGold 20
    expect-state facebookId f-mina
  )");
}

}  // namespace
