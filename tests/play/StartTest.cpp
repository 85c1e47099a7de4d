/*
 * Tests the way from the title into the restaurant: registration, sign-ins, consent, version
 * notices and what happens when an answer of the server is missing or broken. Most tests arrange
 * the server's files, its faults or the saved settings first, call startGame(), and then play a
 * script. A further startGame() stands for the next launch, with the settings and the players'
 * file carried over unless the test changes them.
 */
#include <fstream>

#include "Kelpmoor.h"
#include "boatOrder/BoatOrderManager.h"
#include "common/Option.h"
#include "common/QtUtil.h"
#include "engine/system/Desktop.h"
#include "engine/system/Settings.h"
#include "network/QtHttpQueue.h"
#include "server/Store.h"
#include "tests/Folders.h"
#include "tests/play/Cook.h"
#include "tests/play/Fixture.h"
#include "tests/play/Regular.h"
#include "tests/server/Record.h"

namespace {

class LanguageTest : public PlayTest, public testing::WithParamInterface<const char*> {};

// The second start must get from the progress layer into the shop without the start button, and
// with the same user id.
TEST_P(LanguageTest, ANewPlayerRegistersAndIsKnownAtTheSecondStart) {
  startGame(GetParam());
  playFile("new_player.play");
  play("expect btnGold");

  startGame(GetParam());
  play("wait layerProgress 1\nexpect-not btnStart\nwait myShop 2\nexpect-state userId 1\nexpect btnGold");
}

// The generator puts the language in the test's name instead of a number.
INSTANTIATE_TEST_SUITE_P(Languages, LanguageTest, testing::Values("en", "ko"),
                         [](const auto& test) { return std::string(test.param); });

// One row of the table below: what goes wrong, what the player must read, and whether the button
// ends the game.
struct Trouble {
  const char* name;
  const char* fault;  // none: the server is off
  const char* message;
  const char* button;
  bool ends;          // the button ends the game; else it starts again
  int patience = 20;  // seconds that the game waits for the answer
};

// googletest finds this by its name and prints the row's name instead of its bytes.
void PrintTo(const Trouble& trouble, std::ostream* out) {
  *out << trouble.name;
}

class TroubleTest : public PlayTest, public testing::WithParamInterface<Trouble> {};

// Where the server was off it comes back before the button is pressed. In the other rows the same
// server keeps running, and the second attempt must get through.
TEST_P(TroubleTest, IsToldAndTheGameGoesOnOnceTheServerIsBack) {
  const Trouble& trouble = GetParam();
  stopServer();
  if (trouble.fault) startServer({trouble.fault});
  startGame();
  // A reference into the shared queue. The usual value is put back as soon as the message is
  // there, so that the next attempt has its full time.
  int& patience = QtHttpQueue::getInstance()->answerSeconds;
  const int usual = std::exchange(patience, trouble.patience);
  play("wait \"" + std::string(trouble.message) + "\"\nexpect \"" + trouble.button + "\"");
  patience = usual;
  if (!trouble.fault) startServer();
  if (trouble.ends) {
    play("press btnConfirm");
    EXPECT_TRUE(host->hasEnded());
  } else {
    play("press btnConfirm\nwait btnStart 2\nexpect-not btnConfirm");
  }
}

constexpr const char* NO_CONNECTION = "Unable to connect to the server.";

// The late answer has a patience of 1, so that the test doesn't wait the default 20 seconds for
// the message.
INSTANTIATE_TEST_SUITE_P(
    Start, TroubleTest,
    testing::Values(Trouble{"ServerOff", nullptr, NO_CONNECTION, "Retry", false},
                    Trouble{"AnswerCut", "cut 3008 x1", NO_CONNECTION, "Retry", false},
                    Trouble{"AnswerTooLate", "late 3008 25 x1", NO_CONNECTION, "Retry", false, 1},
                    Trouble{"ForeignPage", "foreign 3008 x1", "There is an error in the data", "Confirm",
                            false},
                    Trouble{"Refused", "refuse 3008 9001 x1", "Refused for a test.", "Confirm", true}),
    [](const auto& test) { return std::string(test.param.name); });

class StartTest : public PlayTest {
 protected:
  void register1() {
    startGame();
    playFile("new_player.play");
  }
  // Edits player 1 in the file itself, so register1() must have run. The server is stopped
  // meanwhile, and the inner block closes the store before the server opens the file again.
  void changePlayer(const std::string& name, const std::string& value) {
    stopServer();
    {
      server::Store store(playersFile());
      server::Player player = store.load(1);
      player.set(name, value);
      server::Store::Transaction transaction(store);
      store.save(player);
      transaction.commit();
    }
    startServer();
  }
};

TEST_F(StartTest, BothDocumentsCanBeReadBeforeThePlayerAgrees) {
  for (const auto& [language, terms, privacy] :
       {std::tuple("en", "deletes the restaurant", "manager name that you choose"),
        std::tuple("ko", "매장도 삭제됩니다", "입력한 매니저 이름")}) {
    // Without the saved settings each language begins at the title like a new player; otherwise
    // the second round would depend on the first.
    std::filesystem::remove(folder.path + "settings");
    startGame(language);
    play("wait btnStart\npress btnStart\npress btnGuest\npress btnConfirm\npress btnDetail1\nexpect \"" +
         std::string(terms) + "\"\npress btnClose\npress btnDetail2\nexpect \"" + privacy + "\"");
  }
}

// The server may have opened the restaurant of that number, and opens the next one then.
TEST_F(StartTest, ALostRegistrationDoesntNameTheWrongRestaurant) {
  restartServer({"cut 1002 x1"});
  startGame();
  play(
      "wait btnStart\npress btnStart\npress btnGuest\npress btnConfirm\npress btnAgree1\npress btnAgree2\n"
      "press btnAgree\nwait labelShopName\ntap 860 460\ntype \"Mina\"");
  // The same steps twice: the first attempt loses its answer, the second opens number 2. The name
  // isn't typed again.
  for (const char* outcome : {"Unable to connect", "You just opened Kelpmoor No.2"})
    play("press btnConfirm\nwait btnCancel\npress btnConfirm\nwait \"" + std::string(outcome) +
         "\"\npress btnConfirm\nframes 3");
  play("wait myShop 20\nexpect-state shopNumber 2");
}

// The game may have to begin anew before it can tell them.
TEST_F(StartTest, TheNightsSalesAndTheCalendarOutliveALostAnswer) {
  register1();
  leave();
  // The helper returns the time its record is made for, and the game has to start from there.
  now = becomeRegular(playersFile(), 60);
  for (const char* opcode : {"1075", "1027", "11011", "1035", "1036", "1051", "3023"}) {
    SCOPED_TRACE(opcode);
    // 86,400 seconds are one day, so each round brings new sales and a new calendar page.
    now += 86'400;
    // Done while the game is away and before the server starts again, so that the next login finds
    // the gold.
    changeRecord(playersFile(), 1, {{"cashierGold1", "50"}});  // from a friend
    restartServer({std::string("cut ") + opcode + " x1"});
    startGame();
    if (tryToPlay("wait labelComment1 3")) play("press btnConfirm\nwait labelComment1 20");
    play("press btnConfirm");
    closeCalendar();
    play("frames 100");
    // Shows that the requests after the lost answer were still made.
    EXPECT_GT(m_kelpmoor->boatOrderManager->visit.arrivalTime, 0) << "the boat comes no more";
    leave();
  }
}

// For the server the restaurant has opened by then.
TEST_F(StartTest, TheCalendarOutlivesALostAnswerAboutTheNightsDishes) {
  // Here the lost answer must lead to the message first; the calendar has to come after the second
  // start all the same.
  register1();
  leave();
  now = becomeRegular(playersFile(), 60) + 86'400;
  restartServer({"cut 6044 x1"});
  startGame();
  play("wait \"Unable to connect\" 20\npress btnConfirm\nwait myShop 20");
  closeCalendar();
}

TEST_F(StartTest, TheSecondButtonEndsTheGameWithoutAConnection) {
  stopServer();
  startGame();
  play("wait \"Exit\"\npress btnCancel");
  EXPECT_TRUE(host->hasEnded());
}

// Also when the login fails, or a request that follows it, the player comes back to the title, and gets in
// once it works.
TEST_F(StartTest, AFailedLoginStartsTheGameAgain) {
  register1();
  // Each entry spoils another request on the way in, and the same path back must work for all of
  // them.
  for (const char* fault : {"cut 1075 x1", "foreign 1075 x1", "refuse 1075 7000 x1", "refuse 1054 7000 x1",
                            "refuse 1027 7000 x1", "refuse 10010 7000 x1", "refuse 11011 7000 x1"}) {
    SCOPED_TRACE(fault);
    // A fresh server each time, so that no fault is left over from the round before.
    restartServer({fault});
    startGame();
    play("wait btnConfirm\nexpect \"Confirm\"\npress btnConfirm\nwait myShop 5");
  }
}

// The server was started without the players' file, or with another one. Somebody even begins anew there.
// With the right file everything goes on, also what the restaurant had earned last.
TEST_F(StartTest, WithTheRightFileARestaurantIsThereAgain) {
  firstPlayer = 0;
  restartServer({});
  register1();
  const std::string account = state("userId");
  play("frames 2000");
  const double gold = Cook::gold();
  // Kept by the game, not by the server. The 7 must not show up for the other account, and must be
  // there again for this one.
  m_kelpmoor->option->togoCnt[0] = 7;
  m_kelpmoor->option->saveOption();
  stopServer();
  // With the server stopped, what was earned last can't be stored there. The wait lets the attempt
  // fail before the game ends.
  host->enterBackground();
  host->http().waitForAnswer(std::chrono::minutes(1));
  // The next start goes on from the game's own time, not from before the 2000 frames.
  now = host->clock().now();
  endGame();

  const std::string right = playersFile() + ".right";
  // The file is moved only after the server has stopped and the game has ended.
  std::filesystem::rename(playersFile(), right);
  startServer();
  startGame();
  // The saved id isn't known in the new file, so the player is at the title without an id.
  play("wait btnStart 3\nexpect-not layerProgress\nexpect-state userId 0");
  playFile("new_player.play");
  // The ids must differ, or the last start couldn't show which of the two accounts it found.
  EXPECT_NE(state("userId"), account);
  EXPECT_EQ(m_kelpmoor->option->togoCnt[0], 0);
  endGame();

  stopServer();
  // Replaces the file of the second account, which is gone from here on.
  std::filesystem::rename(right, playersFile());
  startServer();
  startGame();
  play("wait myShop 5\nexpect-state userId " + account);
  EXPECT_EQ(m_kelpmoor->option->togoCnt[0], 7);
  EXPECT_EQ(Cook::gold(), gold);
}

// Switching there and back at the title isn't a reason to begin anew.
TEST_F(StartTest, TheOwnServersAccountIsKnownAfterALookAtTheOther) {
  register1();
  // Chooses the other server before the start; save() writes it to the settings that the next
  // start reads.
  host->settings().setInt("server", 1);
  host->settings().save();
  startGame();
  play(
      "wait btnKakao 1\npress btnServer2\npress btnServer1\npress btnClose\nwait myShop 3\nexpect-state "
      "userId 1");
}

// An account answer that can't be read is no reason to register once more.
TEST_F(StartTest, ABrokenAccountAnswerIsAnError) {
  // The consent button must not appear, as it would lead to a second registration.
  restartServer({"foreign 11047 x1"});
  startGame();
  play(
      "wait btnStart\npress btnStart\npress btnGoogle\njava GoogleSignIn onCompleteGoogleSignIn \"g1\" "
      "\"Mina\" \"\"\n"
      "wait \"There is an error in the data\"\nexpect-not btnAgree");
}

TEST_F(StartTest, ASignInOpensItsAccountOnAnotherDevice) {
  register1();
  changePlayer("googleId", "g1");
  // Without settings this is a device that knows no user id, so only the Google id can lead to the
  // account.
  std::filesystem::remove(folder.path + "settings");
  startGame();
  play(
      "wait btnStart\npress btnStart\npress btnGoogle\n"
      "java GoogleSignIn onCompleteGoogleSignIn \"g1\" \"Mina\" \"\"\nwait myShop 3\nexpect-state userId 1");
}

// Empty ids are how the callback reports a cancelled login. The choice must still be open after
// the message.
TEST_F(StartTest, ACancelledSignInLeavesTheChoice) {
  startGame();
  play(
      "wait btnStart\npress btnStart\npress btnFacebook\n"
      "java FacebookLogin onCompleteFacebookLogin \"\" \"\"\nexpect \"Facebook login was canceled or "
      "failed.\"\n"
      "press btnConfirm\nexpect btnFacebook");
  EXPECT_FALSE(m_kelpmoor->m_bFacebookLogin);
}

TEST_F(StartTest, ASignInThatADesktopLacksSaysSoAtOnce) {
  // Has to be set before the start.
  atDesktop = true;
  startGame();
  play(R"(
    wait btnStart
    press btnStart
    press btnGoogle
    expect "Google login isn't possible on this machine."
    expect "You can play as a guest."
    press btnConfirm
    press btnFacebook
    expect "Facebook login isn't possible on this machine."
    press btnConfirm
    expect btnFacebook)");
  EXPECT_FALSE(m_kelpmoor->m_bGoogleLogin || m_kelpmoor->m_bFacebookLogin);

  // The Kakao button is on the title of this server, so that sign-in needs a start of its own.
  host->settings().setInt("server", 1);
  host->settings().save();
  startGame();
  play(R"(
    wait btnKakao
    press btnKakao
    expect "Kakao login isn't possible on this machine."
    press btnConfirm
    expect btnKakao)");
  EXPECT_FALSE(m_kelpmoor->m_bKakaoLogin);
}

// No player has this Google id, so the game asks for consent instead of opening a restaurant.
TEST_F(StartTest, ASignInWithoutAnAccountLeadsToTheConsent) {
  startGame();
  play(
      "wait btnStart\npress btnStart\npress btnGoogle\n"
      "java GoogleSignIn onCompleteGoogleSignIn \"new\" \"Mina\" \"\"\nwait btnAgree 1\nexpect-not "
      "btnGoogle");
}

TEST_F(StartTest, AnAccountDeletedAnHourAgoCanBeHadBack) {
  register1();
  changePlayer("googleId", "g1");
  // Of 24 hours, 86,400 - 3,500 = 82,900 seconds are left, just over 23 hours. The 100 seconds
  // short of a full hour keep the message at 23 while the game starts.
  changePlayer("deletedAt", std::to_string(static_cast<long>(now) - 3500));
  startGame();
  // The saved id is forgotten, so that the player signs in.
  play(
      "wait btnStart 2\nexpect-state userId 0\npress btnStart\npress btnGoogle\n"
      "java GoogleSignIn onCompleteGoogleSignIn \"g1\" \"Mina\" \"\"\nwait \"The account was deleted.\" 1\n"
      "expect \"remaining time: 23\"\npress btnConfirm\nwait myShop 3\nexpect-state userId 1");
}

TEST_F(StartTest, TheKakaoServerFindsAnAccountByItsFormerNumber) {
  register1();
  // The server knows the player as "old", the device says "new". Only the former number, typed in,
  // brings the two together.
  changePlayer("kakaoId", "old");
  host->settings().setText("kakaoId", "new");
  host->settings().save();
  startGame();
  play("wait myShop 3");  // the own server still knows the player by the user id

  host->settings().setInt("server", 1);
  host->settings().save();
  startGame();
  // Closing the question leaves the player at the title, where the Kakao button asks again. A
  // number that nobody has is refused, and "old" leads to user 1.
  play(
      "wait btnConfirm 2\nexpect btnServer2\npress btnConfirm\nexpect \"Please enter your Kakao Game User "
      "Id.\"\n"
      "press btnConfirm\ntap 600 360\ntype \"nobody\"\npress btnConfirm\nexpect \"Wrong Kakao Game User "
      "ID.\"\n"
      "press btnConfirm\npress btnClose\npress btnKakao\nwait btnConfirm 1\n"
      "tap 600 360\ntype \"old\"\npress btnConfirm\nwait myShop 3\nexpect-state userId 1");
}

class VersionTest : public StartTest {
 protected:
  // What the server says of this version, and its notice.
  void announce(const std::string& version) {
    // Works on a copy of the server's files, so the real version file stays as it is. Existing
    // files are overwritten, which lets a test announce several versions in a row.
    stopServer();
    serverFolder = folder.path + "server";
    std::filesystem::create_directories(serverFolder);
    std::filesystem::copy(
        serverFiles(), serverFolder,
        std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing);
    // The stream is a temporary, so the file is written and closed before the server starts.
    std::ofstream(serverFolder + "/version.xml") << version;
    startServer();
  }
};

TEST_F(VersionTest, ANoticeIsShownOnceBeforeTheStart) {
  announce(
      "<version><notice><noticeId>3</noticeId><title2>Spring has "
      "come</title2><url2>http://news/</url2></notice>"
      "</version>");
  startGame();
  play(
      "wait \"Spring has come\" 1\nexpect \"http://news/\"\nexpect-not btnStart\npress btnClose\nwait "
      "btnStart 1");
  // The notice has the same number as before, so it must not come again.
  startGame();
  play("wait btnStart 1\nexpect-not \"Spring has come\"");
}

// With oldest 0 the running version is still allowed and the update can be declined. With oldest
// 999 it is too old: there is no cancel button, and confirming opens the page and ends the game.
TEST_F(VersionTest, ANewerVersionIsOfferedOrDemanded) {
  const std::string page = "<download_url>http://store/</download_url></version>";
  announce("<version oldest=\"0\" newest=\"999\">" + page);
  startGame();
  play("wait \"Do you want to update?\" 1\npress btnCancel\nwait btnStart 1");
  // On the Kakao server there is a way back to the own one.
  host->settings().setInt("server", 1);
  host->settings().save();
  startGame();
  play("wait \"Do you want to update?\" 1\npress btnCancel\nwait btnKakao 1\nexpect btnServer2");

  announce("<version oldest=\"999\" newest=\"999\">" + page);
  startGame();
  play("wait \"You must install\" 1\nexpect-not btnCancel\npress btnConfirm");
  EXPECT_TRUE(host->hasEnded());
  EXPECT_EQ(host->desktop().opened(), std::vector<std::string>{"http://store/"});

  // Without an address there is nothing to open.
  announce("<version oldest=\"0\" newest=\"999\"/>");
  // The offer is dropped altogether without an address, while the demand below still stops the
  // game.
  startGame();
  play("wait btnKakao 1\nexpect-not \"Do you want to update?\"");
  announce("<version oldest=\"999\" newest=\"999\"/>");
  startGame();
  play("wait \"You must install\" 1\nexpect-not \"download page\"\npress btnConfirm");
  EXPECT_TRUE(host->hasEnded());
  EXPECT_TRUE(host->desktop().opened().empty());
}

// Whoever is on top gets the back key; nothing does while the game is loading.
TEST_F(StartTest, TheBackKeyClosesWhatIsOnTopAndThenAsks) {
  // The first back closes the sign-in choice, the second asks about leaving, the third takes the
  // question away, and the fourth brings it back for the confirmation.
  startGame();
  play(
      "wait btnStart\npress btnStart\nexpect btnGuest\nback\nexpect-not btnGuest\nback\n"
      "expect \"Do you want to exit the game?\"\nback\nexpect-not btnConfirm\nback\npress btnConfirm");
  EXPECT_TRUE(host->hasEnded());
}

// At each request to a server nearby the whole screen would flicker.
TEST_F(PlayTest, OnlyASlowAnswerShowsTheBusySign) {
  startGame();
  playFile("new_player.play");
  play("press btnSocial\nframes 10");
  // The tap is put in by hand rather than by a script, so that the check below is in place before
  // the game is played on.
  const engine::Vec2 ranking = *app::middleInSight(*app::buttonsNamed(*host, "btnRanking").front());
  host->input().fingerDown(0, ranking);
  host->input().fingerUp(0, ranking);
  constexpr int weeklyRank = 2015;
  // Runs while the ranking's answer is still outstanding: at first there must be no sign, and
  // after the rush of 8 it must be there.
  beforeAnswer(weeklyRank, [&] { play("expect-not sprPan\nrush 8\nexpect sprPan"); });
}

}  // namespace
