/*
 * Plays achievements, missions, daily quests and the season's challenge against a server and
 * checks that the game and the server come to the same result. Most tests fetch a list, set the
 * player's values with become(), do the thing that is asked for and then send a claim through
 * agreesTo(), which tells whether it was accepted. A login() follows before the player's money is
 * compared. Other tests leave the server out: they hand a manager a list of their own or call its
 * counting directly.
 */
#include "achievement/AchievementManager.h"
#include "achievement/Actions.h"
#include "cafe/CafeManager.h"
#include "challenge/ChallengeManager.h"
#include "character/server/ServerInfo.h"
#include "cipher/Base64.h"
#include "cookbook/CookBookInfoManager.h"
#include "dailyQuest/DailyQuestManager.h"
#include "deco/CashierDeco.h"
#include "deco/ChairInfo.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "deco/TableInfo.h"
#include "mission/MissionManager.h"
#include "server/Answer.h"
#include "tests/game/ServedFixture.h"
#include "treasure/TreasureManager.h"

namespace {

// Gives every test an empty restaurant and short names for the four managers. The two helpers each
// do one thing that can be repeated: they first restore what it uses up, then send the request,
// then count it.
class GoalsTest : public ServedTest {
 protected:
  // The members are initialized before this body runs, so the shop exists by now. The managers
  // judge the restaurant through the game, so whatever a test puts into shop is what they see.
  GoalsTest() { game->myShop = shop; }

  // A takeout guest leaves with all the ramen that there is, on both sides.
  void serveGuest() {
    // Both stocks are filled anew on each call, 12 here and q='12' in the stored food, and
    // togoServedAt1 goes back to 0. That is what lets a loop serve one guest after another.
    game->option->togoCnt[0] = 12;
    become({{"togoServedAt1", "0"},
            {"foodInfo", cipher::base64_encode("<fi><o c='0' i='0' q='12' f='1'/></fi>")}});
    // A failed ASSERT leaves only this helper, not the test that called it. The count below is
    // then skipped, but the test goes on.
    ASSERT_TRUE(agreesTo([&] { user.togoConfirm(0, 0, 0, 5, 0, false); })) << user.getErrMsg();
    count(Action::SERVE_TAKEOUT);
  }
  // So does a pile of trash.
  void clearTreasure() {
    // One pile is put back each time, so the helper can be called as often as a quest or a mission
    // asks for it.
    become({{"treasureCnt", "1"}});
    TreasureManager& treasures = *game->treasureManager;
    ASSERT_TRUE(agreesTo(treasures, [&] { treasures.treasureClear(0, {}); })) << treasures.getErrMsg();
    count(Action::CLEAR_TREASURE);
  }

  // The player's restaurant, empty and without its scene.
  engine::Ref<MyShop> shop = engine::make<MyShop>();
  // References to the managers that the game holds, so a test and the game's own code change the
  // same goals.
  AchievementManager& achievements = *game->achievementManager;
  MissionManager& missions = *game->missionManager;
  DailyQuestManager& quests = *game->dailyQuestManager;
  ChallengeManager& season = *game->challengeManager;
};

// --- All of them together ---

TEST_F(GoalsTest, AnActionCountsWhereverSomethingAsksForIt) {
  ASSERT_TRUE(achievements.Init());
  // Each mission needs 100, far more than the cases add, so none is finished halfway through the
  // table.
  for (const int type : {CHALLENGE_BIKE, CHALLENGE_TRUCK, CHALLENGE_COOKING, CHALLENGE_CAFE_COOKING}) {
    const auto& mission = season.missions.emplace_back(engine::make<ChallengeItemInfo>());
    mission->type = type;
    mission->cnt = 100;
  }
  // The two counts are totals after the case and not what it adds, because nothing is reset in
  // between. Sending the bike gives the season its 1 and the achievement nothing; collecting it
  // gives the achievement its 1 and leaves the season at 1. The last two cases both cook on floor
  // 1, so the cafe's goals stand at 2 by the end and the plain cooking goals still at 0.
  struct Case {
    Action action;
    Done done;
    int achievement, counted;
    int mission, countedForSeason;
  };
  const Case cases[] = {
      {Action::SEND_BIKE, {}, ACHIEVEMENT_BIKE, 0, CHALLENGE_BIKE, 1},
      {Action::COLLECT_BIKE, {}, ACHIEVEMENT_BIKE, 1, CHALLENGE_BIKE, 1},
      {Action::SELL_FROM_TRUCK, {.amount = 7}, ACHIEVEMENT_TRUCK, 7, CHALLENGE_TRUCK, 7},
      {Action::COOK, {.floor = 1}, ACHIEVEMENT_COOKING, 0, CHALLENGE_COOKING, 0},
      {Action::COOK, {.floor = 1}, ACHIEVEMENT_CAFE_COOKING, 2, CHALLENGE_CAFE_COOKING, 2},
  };
  for (const Case& each : cases) {
    count(each.action, each.done);
    EXPECT_EQ(achievements.getAchievementInfo(each.achievement)->cnt, each.counted) << each.achievement;
    // Every mission type in the table is one of the four added above, so the search finds it and
    // the result can be used unchecked.
    const auto mission =
        std::ranges::find(season.missions, each.mission, [](const auto& m) { return m->type; });
    EXPECT_EQ((*mission)->myCnt, each.countedForSeason) << each.mission;
  }
}

TEST_F(GoalsTest, AQuestAsksForOneKindOfStreetPet) {
  // Two quests that differ in nothing but questSubType, 0 and 1, so a wrong match can only come
  // from the kind of pet.
  pugi::xml_document list;
  list.load_string(
      "<dailyQuestList>"
      "<dailyQuestInfo><questType>4</questType><questSubType>0</questSubType><questCnt>2</questCnt></"
      "dailyQuestInfo>"
      "<dailyQuestInfo><questType>4</questType><questSubType>1</questSubType><questCnt>2</questCnt></"
      "dailyQuestInfo>"
      "</dailyQuestList>");
  server::Answer answer;
  // The list must be signed with the player's own session. One signed with another is refused, and
  // then there would be no quests to look at.
  answer.addSigned("dailyQuestInfo", list, player.sessionId);
  quests.onHttpRequestCompleted(answer.document(1051, 0), {});
  count(Action::PET_STREET_PET, {.pet = 1});
  EXPECT_EQ(quests.getQuestInfo(0)->achievedCnt, 0);
  EXPECT_EQ(quests.getQuestInfo(1)->achievedCnt, 1);
}

// --- Achievements ---

TEST_F(GoalsTest, AStarIsPaidOnceItIsReachedAndOnlyOnce) {
  ASSERT_TRUE(achievements.Init());
  const auto list = [&] { return agreesTo(achievements, [&] { achievements.getAchievementList(); }); };
  // The star is the number of stars already claimed and so also the index of the next reward: with
  // star 0 the claim asks for reward[0].
  const auto claim = [&](AchievementInfo* goal) {
    return agreesTo(achievements,
                    [&] { achievements.achievementReward(goal->no, goal->reward[goal->star]); });
  };
  ASSERT_TRUE(list());
  AchievementInfo* guests = achievements.getAchievementInfo(ACHIEVEMENT_TOGO);
  EXPECT_EQ(guests->cnt, 0);
  EXPECT_FALSE(claim(guests));
  EXPECT_FALSE(achievements.getErrMsg().empty());

  // The first star's requirement is read from the goal itself, so the test holds whatever number
  // of guests it asks for.
  for (int i = 0; i < guests->requirement[0]; ++i) serveGuest();
  EXPECT_EQ(achievements.checkCompleted(), 1);
  const int before = player.cash;
  // The comparison below looks at cash, so the reward must not be in diamonds.
  EXPECT_FALSE(guests->paysDiamonds());
  EXPECT_TRUE(claim(guests)) << achievements.getErrMsg();
  EXPECT_FALSE(claim(guests));
  login();
  // Two claims were sent after the star was reached, but the cash has grown by one reward: the
  // refused claim paid nothing.
  EXPECT_EQ(player.cash, before + guests->reward[0]);

  // After a restart the server knows all of it.
  ASSERT_TRUE(achievements.Init());
  ASSERT_TRUE(list());
  // Looked up again after Init() and the new list, rather than relying on the pointer from before
  // them.
  guests = achievements.getAchievementInfo(ACHIEVEMENT_TOGO);
  EXPECT_EQ(guests->cnt, guests->requirement[0]);
  EXPECT_EQ(guests->star, 1);
  // The count still meets the first requirement, but with star at 1 that reward is taken and
  // nothing waits.
  EXPECT_EQ(achievements.checkCompleted(), 0);
  EXPECT_EQ(achievements.getTotalStar(0), 1);
}

TEST_F(GoalsTest, AchievementsCountWhatTheyAreTold) {
  ASSERT_TRUE(achievements.Init());
  AchievementInfo* cooking = achievements.getAchievementInfo(ACHIEVEMENT_COOKING);
  // One short of the first requirement gives no message. The next call, without an amount, reaches
  // it.
  EXPECT_FALSE(achievements.addCnt(scene, ACHIEVEMENT_COOKING, cooking->requirement[0] - 1));
  EXPECT_TRUE(achievements.addCnt(scene, ACHIEVEMENT_COOKING));
  // The message comes again until the star has been claimed, and each star is claimed by itself.
  EXPECT_TRUE(achievements.addCnt(scene, ACHIEVEMENT_COOKING, cooking->requirement[2]));
  // The count is now past the third requirement and no star has been claimed, so three of them
  // wait at once.
  EXPECT_EQ(achievements.checkCompleted(ACHIEVEMENT_COOKING), 3);
  cooking->star = 1;
  EXPECT_TRUE(cooking->isClaimable());
  cooking->cnt = cooking->requirement[3];
  // Four stars are taken, so even a count that meets the fourth requirement, at index 3, leaves
  // nothing to claim.
  cooking->star = 4;
  EXPECT_FALSE(cooking->isClaimable());

  // Reputation is a level and not a sum: 500 and then 300 leave 300, not 800.
  achievements.addCnt(scene, ACHIEVEMENT_REPUTATION, 500);
  achievements.addCnt(scene, ACHIEVEMENT_REPUTATION, 300);
  EXPECT_EQ(achievements.getAchievementInfo(ACHIEVEMENT_REPUTATION)->cnt, 300);
  achievements.addCnt(scene, ACHIEVEMENT_SEASON_POINTS, 500);
  EXPECT_EQ(achievements.getAchievementInfo(ACHIEVEMENT_SEASON_POINTS)->cnt, 500);
  EXPECT_FALSE(achievements.addCnt(scene, 19));
}

TEST_F(GoalsTest, AchievementsSeeTheRestaurant) {
  ASSERT_TRUE(achievements.Init());
  shop->sizeH = 12;
  shop->sizeV = 10;
  for (const int level : {0, 3}) {
    // The reference points into the list and may dangle once the list grows, so it is used within
    // this round only.
    const auto& oven = shop->ovenList.emplace_back(engine::make<OvenDeco>(0));
    oven->Init();
    // The chef's id is the index of its oven: 0 in the first round, 1 in the second.
    oven->chef->setId(static_cast<int>(shop->ovenList.size()) - 1);
    oven->chef->upgradeLevel = level;
  }
  player.setCoupon(1, 10);
  player.eventFood.emplace_back(engine::make<EventFoodInfo>());
  player.eventFood.back()->recipeOn = {1, 0, 1, 0, 0};
  // One grade below mastery and one at it, so the achievement for mastered food has to count 1 and
  // not 2.
  user.cookBookInfoManager->getFoodInfo(0, 0, 0)->grade = MASTER_GRADE - 1;
  user.cookBookInfoManager->getFoodInfo(1, 0, 0)->grade = MASTER_GRADE;
  player.likeCnt = 7;
  player.foodBankLevel = 2;
  // Each count follows from the state set above. The size is 12 + 10 = 22, the seasonal recipes
  // are the two that are switched on in recipeOn, and the food bank counts one more than its level
  // of 2.
  const std::pair<int, int> counts[] = {{ACHIEVEMENT_SIZE, 22},       {ACHIEVEMENT_RECIPES, 2 + 5 + 1 + 2},
                                        {ACHIEVEMENT_LIKES, 7},       {ACHIEVEMENT_SEASONAL_RECIPES, 2},
                                        {ACHIEVEMENT_FOOD_BANK, 3},   {ACHIEVEMENT_CAFE_SIZE, 14},
                                        {ACHIEVEMENT_MASTERED, 1},    {ACHIEVEMENT_CAFE_MASTERED, 0},
                                        {ACHIEVEMENT_CAFE_RECIPES, 0}};
  for (const auto& [type, count] : counts) {
    // The 1000 must not matter: for these types the count is taken from the restaurant and the
    // player, whatever amount is passed.
    achievements.addCnt(scene, type, 1000);
    EXPECT_EQ(achievements.getAchievementInfo(type)->cnt, count) << type;
  }
}

// --- Missions ---

TEST_F(GoalsTest, AMissionIsPaidOnce) {
  ASSERT_TRUE(missions.Init());
  const auto list = [&] { return agreesTo(missions, [&] { missions.getMissionList(); }); };
  // Missions are claimed by their place in the list. Place 0 is the one that a saved greeting
  // fulfils, hence the refusal before the greeting and the payment after it.
  const auto claim = [&](int place) {
    return agreesTo(missions, [&] { missions.missionReward(missions.getMissionInfo(place)); });
  };
  ASSERT_TRUE(list());
  const int open = missions.getCnt();
  EXPECT_EQ(missions.getCompleteCnt(), 0);
  EXPECT_FALSE(claim(0));

  player.greeting = "Hello!";
  ASSERT_TRUE(agreesTo([&] { user.saveGreeting(); }));
  EXPECT_EQ(missions.getCompleteCnt(), 1);
  const double gold = player.gold;
  EXPECT_TRUE(claim(0)) << missions.getErrMsg();
  EXPECT_FALSE(claim(0));
  login();
  // Gold for one reward, although the claim was sent again after it had been paid.
  EXPECT_EQ(player.gold, gold + missions.getMissionInfo(0)->gold);
  ASSERT_TRUE(list());
  EXPECT_EQ(missions.getCnt(), open - 1);
  EXPECT_EQ(missions.getCompleteCnt(), 0);
}

// Whatever level it takes to buy it: events give some that nobody can buy.
TEST_F(GoalsTest, TheServerPaysForWhatTheFurnituresCardShows) {
  ASSERT_TRUE(missions.Init());
  // The level stays the same and only the stored furniture changes from call to call, so the
  // answer rests on decoInfo alone. The game's own shop is empty all the while.
  const auto claimWith = [&](int mission, const char* furniture) {
    become({{"level", "5"},
            {"decoInfo", cipher::base64_encode("<di h='8' v='8'>" + std::string(furniture) + "</di>")}});
    return agreesTo(missions, [&] { missions.missionReward(missions.getMissionInfo(mission)); });
  };
  // The two claims have the same table and differ in the chair's i, 0 or 26: a good table alone
  // isn't enough.
  EXPECT_FALSE(claimWith(9, "<ta i='26' h='2' v='2' g='0'/><ch i='0' h='1' v='2' g='0'/>"));
  EXPECT_TRUE(claimWith(9, "<ta i='26' h='2' v='2' g='0'/><ch i='26' h='1' v='2' g='0'/>"));
  // The same piece twice; only its g, 0 or 1, decides.
  EXPECT_FALSE(claimWith(16, "<ft i='0' h='7' v='3' f='1' g='0'/>"));
  EXPECT_TRUE(claimWith(16, "<ft i='0' h='7' v='3' f='1' g='1'/>"));
}

TEST_F(GoalsTest, MissionsSeeWhatIsDone) {
  player.level = 5;
  // Builds a new mission for every question, so no claim or count carries over. The number fills
  // both cnt and h, since some types ask for an amount and type 10 asks for a size in h and v.
  const auto isDone = [&](int type, int number = 0, int rows = 0) {
    MissionInfo mission;
    mission.type = type;
    mission.level = 5;
    mission.cnt = mission.h = number;
    mission.v = rows;
    return missions.checkCompleted(&mission);
  };
  // One helper for all three lists: the kind of furniture is worked out from the list's elements,
  // and the value to set is passed as a pointer to a member.
  const auto item = [&](auto& list, int ItemValues::*value, int amount) {
    using Item = std::remove_reference_t<decltype(*list.back())>;
    list.emplace_back(engine::make<Item>(0))->values.*value = amount;
  };
  // Nothing has been done yet, and a player who has reached the mission's level of 5 doesn't get
  // any of these for that alone.
  for (int type = 0; type < 10; ++type) EXPECT_FALSE(isDone(type)) << type;

  player.photo = true;
  player.googleId = "g1";
  // The score has to be above 100: 100 itself isn't enough, 101 is.
  player.bestScore = 100;
  EXPECT_FALSE(isDone(3));
  player.bestScore = 101;
  for (const int type : {1, 2, 3}) EXPECT_TRUE(isDone(type)) << type;

  shop->ovenList.emplace_back(engine::make<OvenDeco>(0))->Init();
  shop->serverList.emplace_back(engine::make<ServerInfo>());
  shop->cashierList.emplace_back(engine::make<CashierDeco>(0));
  // Having an oven, a server and a cashier doesn't count until each has been trained once. Types
  // 11 to 13 also compare the training with the mission's number, so level 1 meets 1 but not 2.
  for (const int type : {4, 5, 6}) EXPECT_FALSE(isDone(type)) << type;
  shop->ovenList.back()->chef->upgradeLevel = 1;
  shop->serverList.back()->upgradeLevel = 1;
  shop->cashierList.back()->cashier->upgradeLevel = 1;
  for (const int type : {4, 5, 6, 11, 12, 13}) EXPECT_TRUE(isDone(type, 1)) << type;
  for (const int type : {11, 12, 13}) EXPECT_FALSE(isDone(type, 2)) << type;

  // Everything is one short or incomplete: 999 instead of 1000, and a chair of 17 beside a table
  // of 18. Adding a better food table and a better chair is enough; the poorer ones may stay.
  item(shop->foodTableList, &ItemValues::capacity, 999);
  item(shop->tableList, &ItemValues::sp, 18);
  item(shop->chairList, &ItemValues::sp, 17);
  EXPECT_FALSE(isDone(7));
  EXPECT_FALSE(isDone(9));
  item(shop->foodTableList, &ItemValues::capacity, 1000);
  item(shop->chairList, &ItemValues::sp, 18);
  EXPECT_TRUE(isDone(7));
  EXPECT_TRUE(isDone(9));

  shop->sizeH = 12;
  shop->sizeV = 9;
  // Both sides must fit: 12 by 9 fails for 12 by 10 although the width is right.
  EXPECT_FALSE(isDone(10, 12, 10));
  EXPECT_TRUE(isDone(10, 12, 9));
  shop->petHouseList.emplace_back(engine::make<PetHouse>(0))->itemId = 2;
  // The number names the very item, so a house with itemId 2 doesn't pass for a mission that asks
  // for 1.
  EXPECT_FALSE(isDone(14, 1));
  EXPECT_TRUE(isDone(14, 2));

  EXPECT_FALSE(isDone(15));
  // The level falls below the mission's 5, and type 1, which was done before, no longer is. Type
  // 15 goes by socialLevel and is done in spite of the lower level.
  player.level = 4;
  EXPECT_FALSE(isDone(1));
  player.socialLevel = 5;
  EXPECT_TRUE(isDone(15));
  EXPECT_FALSE(isDone(16));
}

// --- Daily quests ---

TEST_F(GoalsTest, ADailyQuestIsPaidOnceADay) {
  const auto list = [&] { return agreesTo(quests, [&] { quests.getQuestList(); }); };
  // The id is looked up at each claim, because every day's list brings quests with ids of their
  // own.
  const auto claim = [&] {
    return agreesTo(quests, [&] { quests.questReward(quests.getQuestId(QUEST_TREASURE)); });
  };
  // No list has arrived yet, so there is no quest to count for. The call has to get by without
  // one.
  quests.addCnt(QUEST_TREASURE);
  ASSERT_TRUE(list());
  const DailyQuestInfo* trash = quests.getQuestInfowithType(QUEST_TREASURE);
  ASSERT_TRUE(trash);
  EXPECT_FALSE(quests.getQuestInfowithType(QUEST_CAFE_TOGO)) << "there is no second floor";
  EXPECT_EQ(quests.getMaxQuestId(), trash->startTime);
  EXPECT_FALSE(claim());

  const int needed = trash->questCnt;
  for (int i = 0; i < needed; ++i) clearTreasure();
  EXPECT_EQ(quests.getCompleteCnt(), 1);
  // One pile more than is needed: the count must stay at the requirement in the game, and in the
  // server's list as well.
  clearTreasure();
  EXPECT_EQ(trash->achievedCnt, needed);
  ASSERT_TRUE(list());
  trash = quests.getQuestInfowithType(QUEST_TREASURE);
  EXPECT_EQ(trash->achievedCnt, needed) << "nobody does more than all of it";
  // Yesterday's quest can still be claimed while the game shows it.
  setTime(trash->endTime + 60);
  EXPECT_TRUE(claim()) << quests.getErrMsg();
  EXPECT_FALSE(claim());

  ASSERT_TRUE(list());
  trash = quests.getQuestInfowithType(QUEST_TREASURE);
  // This list is for the new day, so neither yesterday's count nor its claim may carry over.
  EXPECT_EQ(trash->achievedCnt, 0);
  EXPECT_EQ(trash->rewardStatus, 0);
}

TEST_F(GoalsTest, AllDailyQuestsAreClaimedTogetherOrNone) {
  const auto claim = [&](const std::vector<int>& ids) {
    return agreesTo(quests, [&] { quests.questRewardAll(ids); });
  };
  ASSERT_TRUE(agreesTo(quests, [&] { quests.getQuestList(); }));
  // Ids and types lie a fixed distance apart within a day, so the id of another quest can be
  // worked out from this one.
  const int trash = quests.getQuestId(QUEST_TREASURE);
  // The server has this one already.
  const int guests = trash - QUEST_TREASURE + QUEST_TOGO;
  while (quests.getCompleteCnt() == 0) clearTreasure();
  // One finished quest doesn't carry an unfinished one, and naming the same quest twice is refused
  // too. The claim at the end succeeds only because these two tries have claimed nothing.
  EXPECT_FALSE(claim({trash, guests}));
  EXPECT_FALSE(claim({trash, trash}));
  for (int i = 0; i < 4; ++i) serveGuest();
  EXPECT_TRUE(claim({trash, guests})) << quests.getErrMsg();
}

// --- The season's challenge ---

TEST_F(GoalsTest, TheSeasonCountsOnBothSides) {
  const auto list = [&] { return agreesTo(season, [&] { season.getChallengeList(); }); };
  const auto claimMission = [&](int id) { return agreesTo(season, [&] { season.challengeItemReward(id); }); };
  // Without a list there is no mission, and 0 stands for that. Real ids are above 0, as checked
  // below.
  EXPECT_EQ(season.getItemId(CHALLENGE_TREASURE), 0);
  ASSERT_TRUE(list());
  const int mission = season.getItemId(CHALLENGE_TREASURE);
  ASSERT_GT(mission, 0);
  EXPECT_FALSE(claimMission(mission));
  while (season.getCnt(CHALLENGE_TREASURE, 1) > 0) clearTreasure();
  EXPECT_TRUE(claimMission(mission)) << season.getErrMsg();
  EXPECT_FALSE(claimMission(mission));

  ASSERT_TRUE(list());
  EXPECT_GT(season.myPoint, 0);
  EXPECT_EQ(2 * season.getRewardItemCnt(), static_cast<int>(season.rewards.size())) << "each tier has two";
  // There are two rewards at the first point, and this picks the one that is open without the
  // pass. The first in the list is the other one, which is refused further down.
  const ChallengeRewardInfo* reward = season.getSilverRewardInfo(season.rewards.front()->point);
  ASSERT_TRUE(reward);
  // Kept from before the claims: one was accepted and three were refused, so the number of open
  // rewards has to fall by exactly one.
  const int open = season.checkReward();
  const auto claim = [&](int id) { return agreesTo(season, [&] { season.challengeReward(id, 0); }); };
  EXPECT_TRUE(claim(reward->id)) << season.getErrMsg();
  EXPECT_FALSE(claim(reward->id));
  EXPECT_FALSE(claim(season.rewards.front()->id)) << "only with the premium pass";
  EXPECT_FALSE(agreesTo(season, [&] { season.buyPremium(10); })) << "there are no gift cards";
  ASSERT_TRUE(list());
  EXPECT_EQ(season.checkReward(), open - 1);
}

TEST_F(GoalsTest, ASeasonsAdvantagesAndClaimsLastThroughThePauseBehindIt) {
  const auto list = [&] { return agreesTo(season, [&] { season.getChallengeList(); }); };
  const auto claim = [&](int id) { return agreesTo(season, [&] { season.challengeReward(id, 0); }); };
  ASSERT_TRUE(list());
  // Enough points and the pass, so that the reward with the season's skin is open for the claim
  // below.
  become({{"season.point", "400"}, {"season.premium", "1"}});
  const double end = season.eTime;
  // This points into the season's rewards, so it is used before the next list is fetched. The end,
  // the id and the prize are copied for the same reason: that list overwrites them.
  const auto skin =
      std::ranges::find(season.rewards, SEASON_SKIN, [](const auto& reward) { return reward->type; });
  const int last = season.getChallengeId();
  const std::array prize{season.category, season.itemId, season.skinId};

  // A window that was open at the end still claims.
  setTime(end + 60);
  EXPECT_TRUE(claim((*skin)->id)) << season.getErrMsg();
  login();
  // The skins come from user.skinInfo, which the login before has renewed; without it the new skin
  // would be missing here.
  season.skinInfoToObj(shop, user.skinInfo);
  ASSERT_TRUE(season.getSkinInfo(prize[0], prize[1]));
  EXPECT_TRUE(season.getSkinInfo(prize[0], prize[1])->owns(prize[2]));
  EXPECT_TRUE(agreesTo(season, [&] { season.skinChange(prize[0], prize[1], prize[2]); }));

  ASSERT_TRUE(list());
  // In the pause there is no id, no end and no mission, but sTime is set and tells when the next
  // season begins. One second after it the new season is there, without points or pass and with
  // another prize.
  EXPECT_EQ(season.getChallengeId(), 0);
  EXPECT_EQ(season.eTime, 0);
  EXPECT_TRUE(season.missions.empty());
  setTime(season.sTime + 1);
  ASSERT_TRUE(list());
  EXPECT_GT(season.getChallengeId(), last);
  EXPECT_EQ(season.myPoint, 0);
  EXPECT_EQ(season.premium, 0);
  EXPECT_NE((std::array{season.category, season.itemId, season.skinId}), prize);
}

TEST_F(GoalsTest, OnlyWhatHasStartedCountsAndOnlyWhatIsReachedIsOpen) {
  // The clock stands inside the season of 500 to 2000, after the start of the first two missions
  // but before 1500, when the third begins.
  setTime(1000);
  server::Answer body;
  pugi::xml_document list;
  list.load_string(
      "<body><challenge id='3' sTime='500' eTime='2000' myPoint='60'/><challengeList>"
      "<challenge id='1' type='10' cnt='100' myCnt='95' sTime='500'/>"
      "<challenge id='2' type='10' cnt='100' sTime='500'/>"
      "<challenge id='3' type='11' cnt='100' sTime='1500'/></challengeList><rewardList>"
      "<reward id='1' point='50' tier='1' type='6' amount='10' reward='1'/>"
      "<reward id='2' point='60' tier='1' type='3'/>"
      "<reward id='3' point='50' tier='0' type='6' amount='5' reward='1'/>"
      "<reward id='4' point='60' tier='0' type='8' amount='7'/>"
      "<reward id='5' point='70' tier='0' type='0'/></rewardList></body>");
  for (const pugi::xml_node& part : list.first_child()) body.copy(part);
  season.onHttpRequestCompleted(body.document(10010, 0), {});

  EXPECT_EQ(season.getItemId(CHALLENGE_COOKING), 1);
  // 95 + 10 is held at the 100 that the mission needs. Once it is full the answer is 0, although
  // the second mission of the same type can't have more than 10 yet.
  EXPECT_EQ(season.getCnt(CHALLENGE_COOKING, 10), 100);
  season.addCnt(CHALLENGE_COOKING, 10);
  EXPECT_EQ(season.getCnt(CHALLENGE_COOKING, 1), 0);
  season.addCnt(CHALLENGE_TOGO, 10);
  EXPECT_EQ(season.getItemId(CHALLENGE_TOGO), 0);
  EXPECT_EQ(season.missions.back()->myCnt, 0);

  // With 60 points the rewards at 50 and 60 are reached and the one at 70 isn't. Both at 50 are
  // claimed already, so reward 4 is open, and reward 2 joins it with the pass.
  EXPECT_EQ(season.checkReward(), 1);
  season.premium = 1;
  EXPECT_EQ(season.checkReward(), 2);
  EXPECT_EQ(season.getSilverRewardInfo(60)->id, 4);
  // The claimed rewards of type 6 give 10 and 5, and the larger one counts, not their sum. One
  // second after the end, at 2001, it is gone.
  EXPECT_EQ(season.getTip(), 10);
  EXPECT_EQ(season.getCooking(), 0);
  setTime(2001);
  EXPECT_EQ(season.getTip(), 0);
  EXPECT_EQ(season.getItemId(CHALLENGE_COOKING), 0);
}

TEST_F(GoalsTest, MagicThingsAreSoldForViroru) {
  const int cash = player.cash;
  ASSERT_EQ(player.book, 1);
  EXPECT_TRUE(agreesTo(season, [&] { season.sellPotion(2, 1); }));
  // The player had a single book, so a second sale has nothing left to sell and the cash grows by
  // 50 just once.
  EXPECT_FALSE(agreesTo(season, [&] { season.sellPotion(2, 1); }));
  login();
  EXPECT_EQ(player.book, 0);
  EXPECT_EQ(player.cash, cash + 50);
}

TEST_F(GoalsTest, ASkinIsBoughtOnceBeforeItIsWorn) {
  const auto buy = [&] { return agreesTo(season, [&] { season.buySkin(0, 1, 1); }); };
  const auto wear = [&](int skin) { return agreesTo(season, [&] { season.skinChange(0, 1, skin); }); };
  EXPECT_FALSE(wear(1));
  EXPECT_FALSE(buy()) << "there are too few diamonds";
  // The price turns out to be 150, so 200 is enough for one purchase. The login brings the new
  // diamonds into the player before they are noted for the comparison.
  become({{"diamond", "200"}});
  login();
  const int diamonds = player.diamond;
  EXPECT_TRUE(buy()) << season.getErrMsg();
  EXPECT_FALSE(buy());
  EXPECT_TRUE(wear(1));
  login();
  EXPECT_EQ(player.diamond, diamonds - 150);
  // The storage lists the skins owned, where 0 is present without having been bought, and skinId
  // is the one worn.
  EXPECT_EQ(cipher::base64_decode(user.skinInfo),
            "<skinInfo><skin category=\"0\" itemId=\"1\" skinId=\"1\" storage=\"0,1\"/></skinInfo>");
}

// --- All of them ---

TEST_F(GoalsTest, AnAlteredListIsRefusedAndChangesNothing) {
  ASSERT_TRUE(achievements.Init());
  ASSERT_TRUE(missions.Init());
  // Passes an answer straight to a manager without a request. It is signed for a session other
  // than the player's, so the result has to be -1 and the values inside must not be taken over.
  const auto result = [&](QtHttpClient& manager, int opCode, const char* name, const char* values) {
    server::Answer body;
    body.addSigned(name, values, "another session");
    manager.onHttpRequestCompleted(body.document(opCode, 0), {});
    return manager.getResult();
  };
  EXPECT_EQ(result(achievements, 1027, "achievementInfo", "<togoCnt>5000</togoCnt>"), -1);
  EXPECT_EQ(achievements.getAchievementInfo(ACHIEVEMENT_TOGO)->cnt, 0);
  EXPECT_EQ(result(missions, 1054, "missionInfo", "<mission_0>1</mission_0>"), -1);
  EXPECT_EQ(missions.getMissionInfo(0)->claimed, 0);
  EXPECT_EQ(result(quests, 1051, "dailyQuestInfo", ""), -1);
}

}  // namespace
