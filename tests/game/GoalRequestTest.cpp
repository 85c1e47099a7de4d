/*
 * Checks the exact text of the requests that the managers of goals, news and presents make. A call
 * runs inside fields(), which gives its request as one line: the operation's number, how it is
 * sent, then the fields in order. What a test sets on the player, the options or a manager
 * beforehand has to turn up in that line.
 */
#include "achievement/AchievementManager.h"
#include "challenge/ChallengeManager.h"
#include "dailyQuest/DailyQuestManager.h"
#include "news/NewsManager.h"
#include "present/PresentManager.h"
#include "tests/game/RequestFixture.h"

namespace {

using GoalRequestTest = RequestTest;

TEST_F(GoalRequestTest, Goals) {
  AchievementManager& achievements = *game->achievementManager;
  EXPECT_EQ(fields([&] { achievements.getAchievementList(); }), "1027: userId=7 sessionId=session1");
  EXPECT_EQ(fields([&] { achievements.achievementReward(2, 10); }),
            "1028 signed: userId=7 nickname=[Mi<na] sessionId=session1 no=2 cash=10");
  EXPECT_EQ(fields([&] { achievements.setSpecialPoint(1, 300); }),
            "921 signed: userId=7 nickname=[Mi<na] sessionId=session1 floor=1 specialPoint=300");
  EXPECT_EQ(fields([&] {
              game->dailyQuestManager->questRewardAll({5, 6});
            }),
            "1050 signed: userId=7 nickname=[Mi<na] sessionId=session1 questId=5 questId=6 challengeId=0 "
            "itemId=0 itemCnt=0");
  ChallengeManager& season = *game->challengeManager;
  // No list has been received here, so the season is set by hand. The reward's request takes its
  // challengeId=3 from this field, while the 4 and the 50 come from the call.
  season.challengeId = 3;
  EXPECT_EQ(fields([&] { season.getChallengeList(); }), "10010: 3>userId=7 3>sessionId=session1");
  EXPECT_EQ(fields([&] { season.challengeReward(4, 50); }),
            "10011 signed: userId=7 nickname=[Mi<na] sessionId=session1 challengeId=3 rewardId=4 cash=50");
  EXPECT_EQ(fields([&] { season.skinChange(1, 2, 0); }),
            "10015 signed: userId=7 nickname=[Mi<na] sessionId=session1 category=1 itemId=2 skinId=0");
}

TEST_F(GoalRequestTest, Mailbox) {
  player.level = 4;
  player.lastNewsId = 12;
  game->option->server = 1;
  EXPECT_EQ(fields([&] { game->newsManager->getNewCnt(); }),
            "3023 kakao: userId=7 level=4 lastPublicNoteId=0 lastSocialNoteId=0 lastPrivateNoteId=0 "
            "lastLikeId=0 lastNewsId=12 lastEventId=0");
  PresentInfo present;
  present.presentId = 5;
  const auto claim = [&] { return fields([&] { game->presentManager->getPresent(&present); }); };
  EXPECT_EQ(claim(), "907 signed: userId=7 sessionId=session1 nickName=[Mi<na] presentId=5");
  // The claim holds the present by reference, so the second request sees this change. Without a
  // reward the gold field is left out altogether.
  present.reward = {rules::GOLD, 300};
  EXPECT_EQ(claim(), "907 signed: userId=7 sessionId=session1 nickName=[Mi<na] presentId=5 gold=300");
}

}  // namespace
