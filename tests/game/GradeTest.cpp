/*
 * Runs the grade test and the windows around it in an opened restaurant: what is asked before a
 * test, what the score is made of and where missions, the tutorial and other popups lead. The
 * tests press buttons by name and let frames pass, then look at the open popups, the texts and the
 * player. Where something has to last, they log in again and read it back.
 */
#include "grade/GradeTest.h"

#include "character/chef/UpgradeChef.h"
#include "deco/ChairInfo.h"
#include "deco/DecoShop.h"
#include "deco/FoodTable.h"
#include "engine/node/Label.h"
#include "grade/Grade.h"
#include "grade/GradeQuestion.h"
#include "grade/Review.h"
#include "mission/Mission.h"
#include "mission/MissionManager.h"
#include "rules/Goals.h"
#include "rules/GradeTest.h"
#include "rules/Week.h"
#include "shop/MissingChairs.h"
#include "shop/StatusBar.h"
#include "tests/game/ServedFixture.h"
#include "tutorial/TutorialManager.h"

namespace {

class GradesTest : public ServedTest {
 protected:
  GradesTest() { shop = openShop(); }

  // After the tap the screen is left to settle and three more frames pass, so a popup that the
  // button opens or closes is in place before the next check.
  void press(const char* button) {
    tap(button);
    settle();
    step(3);
  }

  MyShop* shop = nullptr;
};

TEST_F(GradesTest, TheScoreIsWhatTheRestaurantEarnsInThreeMinutes) {
  step(1000);
  GradeTest::start();
  // Holding a Ref keeps the test object alive, whatever the restaurant does with its mode.
  const engine::Ref<GradeTest> test(shop->restaurant->mode<GradeTest>());
  ASSERT_TRUE(test);
  const double gold = player.gold;
  // After exactly this many frames the test is still on, so score and gold can be compared while
  // they belong together. The single step below ends it.
  step(rules::TEST_FRAMES);
  EXPECT_TRUE(shop->restaurant->isInGradeTest());
  EXPECT_GT(test->sellCnt, 0);
  EXPECT_GT(test->tipCnt, 0);
  EXPECT_EQ(test->score, player.gold - gold);
  EXPECT_LE(test->score, test->sellCnt * test->maxPrice + test->tipCnt * test->maxTip);
  step();
  EXPECT_FALSE(shop->restaurant->isInGradeTest());
}

TEST_F(GradesTest, NothingElseIsDoneDuringATestThatBeganWithoutTheBars) {
  press("btnUi");
  EXPECT_FALSE(find("btnSocial"));
  GradeTest::start();
  step();
  // The button switches through several states, so one press wouldn't prove much. Three presses
  // during the test must all leave the bars hidden, while two are enough afterwards.
  for (int mode = 0; mode < 3; ++mode) {
    press("btnUi");
    EXPECT_FALSE(find("btnSocial")) << mode;
  }
  shop->restaurant->mode<GradeTest>()->cancel();
  step();
  press("btnConfirm");
  press("btnUi");
  press("btnUi");
  EXPECT_TRUE(find("btnSocial"));
}

TEST_F(GradesTest, WhoHasNothingToSellIsAskedFirst) {
  for (const auto& table : shop->foodTableList) table->deleteFood();
  openGrade();
  step();
  press("btnStart");
  EXPECT_FALSE(shop->restaurant->isInGradeTest());
  press("btnConfirm");
  EXPECT_TRUE(shop->restaurant->isInGradeTest());
}

TEST_F(GradesTest, TheWeeksBestGoesWithTheWeek) {
  player.bestScoreThisWeek = 5'000;
  openGrade();
  step();
  // The number is drawn with a node per sign, so the 0 that replaces 5,000 must leave fewer
  // children.
  const std::size_t digits = find("layerNumber")->children().size();
  // The week after the current one, at its very start: the earliest moment at which the old best
  // no longer counts.
  setTime(static_cast<double>(
      rules::startOfWeek(rules::weekOf(static_cast<std::int64_t>(host.clock().now())) + 1)));
  step(2);
  EXPECT_EQ(player.bestScoreThisWeek, 0);
  EXPECT_LT(find("layerNumber")->children().size(), digits) << "nor does the open window show it";
}

TEST_F(GradesTest, WhoseGuestsCantSitIsAskedFirst) {
  // The chairs stay in the restaurant but belong to no table, so guests can be served food and
  // still have no seat.
  for (const auto& chair : shop->chairList) chair->table = nullptr;
  openGrade();
  step();
  press("btnStart");
  EXPECT_FALSE(shop->restaurant->isInGradeTest());
  EXPECT_TRUE(find<engine::Label>("ttf")->text().starts_with("No guest can sit down"));
}

TEST_F(GradesTest, NothingIsNeededForAGradeAboveTheHighest) {
  for (const bool isHighest : {false, true}) {
    // Two billion lies beyond the highest grade, where there is no next score to show and the
    // label must be missing.
    player.bestScore = isHighest ? 2'000'000'000 : 0;
    openGrade();
    step();
    EXPECT_EQ(!find("labelRequired"), isHighest);
    openedPopup<Grade>()->closeClicked();
    step();
  }
}

TEST_F(GradesTest, ChairsWithoutATableAreNotMissing) {
  EXPECT_EQ(tellMissingChairs(*shop, 2), "You need 2 more available chairs.");
  // The answer changes as soon as two chairs stand loose: the player is told to move those rather
  // than to get more. The last check covers the singular.
  for (int i : {0, 1}) shop->chairList.at(i)->table = nullptr;
  EXPECT_EQ(tellMissingChairs(*shop, 2), "Put 2 more chairs at the tables.");
  EXPECT_EQ(tellMissingChairs(*shop, 1), "Put 1 more chair at the tables.");
}

TEST_F(GradesTest, AHigherGradeIsAGoal) {
  step(1000);
  listGoals();
  takeGradeTest();
  const int grade = game->shopInfoManager->getGrade(player.bestScore);
  ASSERT_GT(grade, 0);
  // The shop pointer has to be taken anew after the login, as the restaurant is opened again.
  expectCounted({{ACHIEVEMENT_GRADE, grade}}, [this] {
    login();
    shop = openShop();
  });
}

TEST_F(GradesTest, TheTutorialShowsWhatGradesAreFor) {
  TutorialManager& tutorial = *game->tutorialManager;
  teach(rules::SEE_GRADES);
  press("btnGrade");
  EXPECT_EQ(hand(), find("btnInfo"));
  press("btnStart");
  EXPECT_FALSE(shop->restaurant->isBusy()) << "not before the tutorial is over";
  EXPECT_EQ(find<engine::Label>("ttf")->text(), "You need to finish the tutorial.");
  press("btnConfirm");
  press("btnInfo");
  EXPECT_EQ(hand(), find("btnConfirm"));
  press("btnConfirm");
  EXPECT_EQ(tutorial.step, rules::ASK_FOR_FRIENDSHIP);
  EXPECT_EQ(hand(), find("btnClose"));
  // The step is wiped in the game only, so the login can bring it back just if the server has
  // stored it.
  tutorial.step = 0;
  login();
  EXPECT_EQ(tutorial.step, rules::ASK_FOR_FRIENDSHIP);
}

TEST_F(GradesTest, WhoNeedsAHigherGradeIsLedToTheTest) {
  const auto asks = [] { return needsGrade(rules::Tier::SILVER, "{}", "You have {}."); };
  openPopup<DecoShop>();
  // 699 is the last score of Bronze 5, and 700 reaches Silver, so the question appears at the one
  // and not at the other.
  player.bestScore = 699;
  ASSERT_TRUE(asks());
  step();
  EXPECT_EQ(find<engine::Label>("ttf")->text(), "You have Bronze 5.");
  press("btnConfirm");
  EXPECT_TRUE(openedPopup<Grade>());
  EXPECT_FALSE(openedPopup<DecoShop>());
  player.bestScore = 700;
  EXPECT_FALSE(asks());
}

TEST_F(GradesTest, TheListOfMissionsOpensWhereARewardWaits) {
  ASSERT_TRUE(game->missionManager->Init());
  player.level = player.socialLevel = 300;
  openPopup<Mission>();
  step(3);
  EXPECT_TRUE(find("btnClaim"));
}

// The first mission of each kind leads to where it can be done.
TEST_F(GradesTest, MissionsLeadToWhatTheyAskFor) {
  player.level = 30;
  // Leaves a single mission unclaimed, the first of the given type, so that btnGo can only belong
  // to it. The exchange is reached for a matching type only and yields true once; the loop ends at
  // the null after the last mission.
  const auto go = [this](int type) {
    bool isFirst = true;
    MissionManager& missions = *game->missionManager;
    for (int i = 0; MissionInfo* mission = missions.getMissionInfo(i); ++i)
      mission->claimed = mission->type == type && std::exchange(isFirst, false) ? 0 : 1;
    openPopup<Mission>();
    step(3);
    press("btnGo");
    EXPECT_FALSE(openedPopup<Mission>());
  };
  ASSERT_TRUE(game->missionManager->Init());
  go(rules::MISSION_GRADE_TEST);
  ASSERT_TRUE(openedPopup<Grade>());
  openedPopup<Grade>()->closeClicked();
  go(rules::MISSION_TRAINED_CHEF);
  ASSERT_TRUE(openedPopup<UpgradeChef>());
  openedPopup<UpgradeChef>()->closeClicked();
  go(rules::MISSION_GOOD_SEAT);
  ASSERT_TRUE(openedPopup<DecoShop>());
  openedPopup<DecoShop>()->closeClicked();
  // The shop has been closed by now, but the restaurant remembers the tab and shelf it was opened
  // at.
  EXPECT_EQ(shop->shopPlace.tab, DecoShop::ROOM);
  EXPECT_EQ(shop->shopPlace.tabs[DecoShop::ROOM].shelf, TABLE.category);
}

TEST_F(GradesTest, WhoWasAskedForAReviewIsntAskedAgain) {
  // Each button leaves its own value, and it has to survive the login: 0 for later, -1 for no and
  // 1 for yes.
  for (const auto& [button, review] :
       {std::pair("btnLater", 0), std::pair("btnCancel", -1), std::pair("btnConfirm", 1)}) {
    openPopup<Review>();
    step();
    press(button);
    EXPECT_FALSE(openedPopup<Review>()) << button;
    login();
    EXPECT_EQ(player.review, review);
  }
}

}  // namespace
