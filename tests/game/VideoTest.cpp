/*
 * Checks when the game asks for a rewarded video: at the start, again after a failure, and after
 * one was watched. The Java method that loads a video is replaced by a counter, and the tests call
 * the ad events themselves in their usual order.
 */
#include "bridge/JavaClass.h"
#include "tests/game/GameFixture.h"

namespace {

class VideoTest : public GameTest {
 protected:
  VideoTest() {
    host.java().define(std::string(JAVA_PACKAGE) + "MobileAd", "loadRewardedAd", "(Ljava/lang/String;)V",
                       [this](const engine::JavaArguments&) -> engine::JavaValue {
                         ++loads;
                         return {};
                       });
  }

  int loads = 0;
};

TEST_F(VideoTest, AFailedLoadIsTriedAgainThreeTimes) {
  game->onInitializationComplete("");
  ASSERT_EQ(loads, 1);
  constexpr int framesPerSecond = 20;
  // The wait grows by a second each time. For the first, 18 frames are too early and 22 are
  // enough.
  for (int seconds = 1; seconds <= 3; ++seconds) {
    game->onAdFailedToLoad("");
    step(seconds * framesPerSecond - 2);
    EXPECT_EQ(loads, seconds) << "too early";
    step(4);
    EXPECT_EQ(loads, seconds + 1);
  }
  game->onAdFailedToLoad("");
  step(10 * framesPerSecond);
  EXPECT_EQ(loads, 4);
}

TEST_F(VideoTest, TheNextOneIsLoadedOnceOneWasSeen) {
  game->onInitializationComplete("");
  game->onAdLoaded();
  // One is loaded already, so this must not ask for another.
  game->loadVideoAd();
  EXPECT_EQ(loads, 1);
  EXPECT_TRUE(game->isVideoAdLoaded());
  game->showVideoAd(nullptr);
  EXPECT_FALSE(game->isVideoAdLoaded());
  game->onAdShowedFullScreenContent();
  game->onAdDismissedFullScreenContent();
  EXPECT_EQ(loads, 2);
}

}  // namespace
