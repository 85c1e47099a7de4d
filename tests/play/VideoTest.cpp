#include "Kelpmoor.h"
#include "cookbook/CookBookInfoManager.h"
#include "engine/system/Java.h"
#include "tests/play/Fixture.h"
#include "user/UserManager.h"

namespace {

// A player who cooks ramen, which takes a minute, and a phone that shows a video for it.
class VideoPlayTest : public PlayTest {
 protected:
  VideoPlayTest() {
    startGame();
    playFile("new_player.play");
    play("wait btnBalloon01 20\npress balloon01Clicked\nwait btnCook\nframes 10");
  }

  void cook() { play("press btnCook\nframes 10"); }
  void throwAway() { play("press btnSlot1\nframes 10\npress btnConfirm\nframes 10"); }
  void beginVideo() {
    phone("AdLoaded");
    play("frames 2\npress btnAd\nframes 10\npress btnConfirm\nframes 10");
    phone("AdShowedFullScreenContent");
  }
  void earn() { phone("UserEarnedReward", {std::string("dish"), 1}); }
  void closeVideo() { phone("AdDismissedFullScreenContent"); }
  void phone(const char* event, const engine::JavaArguments& arguments = {}) {
    EXPECT_TRUE(host->java().callExport("MobileAd", event, arguments));
  }
  static int cooked() {
    return m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(0, 0, 0)->cookingCnt;
  }
};

TEST_F(VideoPlayTest, IsOfferedOnlyWhereThePhoneSpeaksOfVideos) {
  cook();
  const std::string bubble = "press btnClose\nframes 10\npress balloon02Clicked\nframes 10\nexpect btnLeft\n";
  play("expect-not btnAd\n" + bubble + "expect-not btnAd\npress btnMenu\nframes 10");
  phone("AdLoaded");
  play("frames 2\nexpect btnAd\n" + bubble + "expect btnAd");
}

TEST_F(VideoPlayTest, FinishesItsDishOnceAndThreeADay) {
  // Closed after the server's answer, before it, and before the phone speaks of a reward.
  for (const int closing : {2, 1, 0}) {
    cook();
    beginVideo();
    if (closing == 0) closeVideo();
    earn();
    earn();
    if (closing == 1) closeVideo();
    play("frames 10");
    if (closing == 2) closeVideo();
    play("frames 10");
    EXPECT_EQ(cooked(), 3 - closing);
    throwAway();
  }
  EXPECT_EQ(state("videoAdCookingFinishCnt"), "3");
  cook();
  play("expect-not btnAd");

  now += 86400;
  startGame();
  play("wait btnBalloon02 20\npress btnConfirm");
  closeCalendar();
  play(
      "press balloon02Clicked\nframes 10\npress "
      "btnMenu\nwait btnCook\nframes 10");
  throwAway();
  cook();
  beginVideo();
  earn();
  play("frames 10");
  EXPECT_EQ(cooked(), 5);
  EXPECT_EQ(state("videoAdCookingFinishCnt"), "1");
}

TEST_F(VideoPlayTest, ADishThatIsReadyBeforeItsVideoEndsCostsNone) {
  cook();
  beginVideo();
  play("frames 1300");
  earn();
  closeVideo();
  play("frames 10\nexpect btnCook");
  EXPECT_EQ(cooked(), 1);
  EXPECT_EQ(state("videoAdCookingFinishCnt"), "0");
}

}  // namespace
