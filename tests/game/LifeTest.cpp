/*
 * Sends the game away, brings it back and ends it on a host whose clock is moved by hand, then
 * looks at what the player is left with: the title, a spinner, a popup or an ended host.
 * restartsAfter() joins leaving, waiting and returning; the tests on long absences differ in what
 * they set up before it. Where an answer from the server matters, settle() lets it come in.
 */
#include "AppDelegate.h"
#include "engine/input/Input.h"
#include "engine/node/Label.h"
#include "engine/system/Clock.h"
#include "engine/system/Files.h"
#include "network/QtHttpQueue.h"
#include "setting/SignInLink.h"
#include "tests/game/RequestFixture.h"
#include "title/Title.h"

namespace {

// What the game does when the player leaves it, comes back, or ends it.
class LifeTest : public RequestTest {
 protected:
  // Whether the game starts again at the title after so many seconds away.
  bool restartsAfter(double seconds) {
    game->onPause();
    host.clock().advance(seconds);
    game->onResume();
    step(15);
    // The title is forgotten once it has been noted, so that a second call in the same test can't
    // take the first one's restart for its own.
    const bool restarted = game->title;
    game->title = nullptr;
    return restarted;
  }
};

TEST_F(LifeTest, ALongAbsenceStartsTheGameAnew) {
  struct {
    const char* during;
    bool Kelpmoor::*flag;
    // In seconds. With 60, an absence of 59 resumes the play and one of 61 restarts it.
    int longest;
  } const cases[] = {{"play", nullptr, 60},
                     {"purchase", &Kelpmoor::m_bPurchasing, 300},
                     {"sign-in", &Kelpmoor::m_bGoogleLogin, 300}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.during);
    openShop();
    if (each.flag) game->*each.flag = true;
    EXPECT_FALSE(restartsAfter(each.longest - 1));
    EXPECT_TRUE(restartsAfter(each.longest + 1));
  }
}

// Asking it more would keep the player waiting for as long again.
TEST_F(LifeTest, ASilentServerIsToldAfterOneTimeOut) {
  openShop();
  engine::Responder silent({{"/r?lang=1", {"", std::chrono::minutes(1)}}});
  game->constants->requestUrl = silent.address("/r");
  // The answer takes a minute but the queue waits only a second, so the request times out. The
  // gold gives the pause something to report: 100 seconds away, more than the 60 of plain play,
  // then bring a spinner at first and not the title.
  QtHttpQueue::getInstance()->answerSeconds = 1;
  player.earnGold(EARN_FOOD, 100);
  EXPECT_FALSE(restartsAfter(100));
  EXPECT_TRUE(game->isSpinnerEnabled());
  settle();
  EXPECT_TRUE(find("btnCancel")) << "retry or exit";
  EXPECT_FALSE(game->isSpinnerEnabled());
  EXPECT_EQ(silent.requests().size(), 1U);
  tap("btnConfirm");
  step(15);
  EXPECT_TRUE(game->title);
}

TEST_F(LifeTest, ASignInEndsWithItsAttempt) {
  openShop();
  const engine::Ref<SignInLink> google = engine::make<SignInLink>(SignInLink::GOOGLE, engine::Callback<>());
  google->clicked();
  // 100 seconds lie between the limits of 60 and 300, so the result shows which of them holds. A
  // failed sign-in, too, brings back the shorter one.
  EXPECT_FALSE(restartsAfter(100));
  google->onCompleteGoogleSignIn(false, {}, "");
  EXPECT_TRUE(restartsAfter(100));
}

// What is shown then isn't what the server knows.
TEST_F(LifeTest, NothingCanBeTouchedUntilTheTitleIsThere) {
  openShop();
  const engine::Vec2 middle{540, 360};
  ASSERT_FALSE(host.input().takerAt(middle));
  game->showError(game->myShop, POPUP_CONFIRM, "Refused", 9001);
  step();
  game->restartGame();
  // Looked at before each step, so that the very moment of the restart counts as well.
  for (int frame = 0; frame < 9; ++frame, step()) EXPECT_TRUE(host.input().takerAt(middle)) << frame;
  step(5);
  EXPECT_TRUE(game->title);
  EXPECT_FALSE(game->isSpinnerEnabled());
}

TEST_F(LifeTest, AVideoMayTakeTwoMinutes) {
  openShop();
  game->onAdShowedFullScreenContent();
  EXPECT_FALSE(restartsAfter(100));
  game->onAdDismissedFullScreenContent();
  // Closing the video leaves one more long absence free. After it the limit is 60 again, and 61
  // are too many.
  EXPECT_FALSE(restartsAfter(100)) << "it has just been closed";
  EXPECT_TRUE(restartsAfter(61)) << "that was some time ago";

  // At the title there is nothing to lose.
  scene = engine::create<engine::Scene>();
  host.runScene(scene);
  step();
  game->onAdShowedFullScreenContent();
  EXPECT_FALSE(restartsAfter(5000));
}

TEST_F(LifeTest, ThePhoneCanStartItAtTheTitle) {
  openShop();
  AppDelegate app;
  app.requestIDFA();
  EXPECT_FALSE(game->title);
  app.gotoTitle();
  step();
  EXPECT_TRUE(game->title);
  app.setDeviceToken("token");
  app.setError("No signal", "in the lift");
  EXPECT_EQ(app.deviceToken() + ": " + app.error(), "token: No signal in the lift");
}

// Downloaded files go before the app's own.
TEST_F(LifeTest, DamagedClubMissionsEndTheGameBeforeTheLogin) {
  const std::string file = host.files().downloadPath() + "info/quest/mission_fr.xml";
  std::filesystem::create_directories(std::filesystem::path(file).parent_path());
  // Tags that are never closed can't be parsed as XML.
  engine::writeWhole(file, "<missionList><mission");
  host.runScene(Title::scene());
  step();
  game->title->login();
  step();
  ASSERT_TRUE(find("ttf"));
  EXPECT_EQ(find<engine::Label>("ttf")->text(), "There is an error in the franchise mission information.");
  settle();
  EXPECT_EQ(opCodes().find("1075"), std::string::npos);
  tap("btnConfirm");
  EXPECT_TRUE(host.hasEnded());
}

TEST_F(LifeTest, LeavingSavesWhatWasEarned) {
  openShop();
  player.earnGold(EARN_FOOD, 100);
  game->myShop->keyReleased(engine::KEY_BACK);
  step();
  EXPECT_TRUE(fields([this] { tap("btnConfirm"); }).starts_with("1013 signed: "));
  EXPECT_TRUE(host.hasEnded());
}

TEST_F(LifeTest, LeavingShowsThatTheServerIsSlow) {
  openShop();
  player.earnGold(EARN_FOOD, 100);
  game->myShop->keyReleased(engine::KEY_BACK);
  step();
  // The answer to the last report is kept back until settle(), and the host mustn't end before it.
  holdAnswers();
  tap("btnConfirm");
  EXPECT_TRUE(game->isSpinnerEnabled());
  EXPECT_FALSE(host.hasEnded());
  settle();
  EXPECT_TRUE(host.hasEnded());
}

TEST_F(LifeTest, AnErrorWaitsForThePlayerWhateverIsAnswered) {
  openShop();
  player.earnGold(EARN_FOOD, 100);
  game->showError(game->front(), POPUP_CONFIRM, "Trouble", 9);
  holdAnswers();
  game->onPause();
  EXPECT_EQ(player.getEarnGold(), 0) << "what was earned is reported behind it";
  game->onResume();
  // The answer to that report comes in here, and it must neither close the error nor end the game.
  settle();
  EXPECT_FALSE(host.hasEnded());
  EXPECT_TRUE(find("ttf"));
}

}  // namespace
