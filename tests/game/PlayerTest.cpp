/*
 * Checks the rules of the player's own state: levels, money, recipes, sales missions and shop
 * names, and what is taken from server answers. The first tests set fields directly and compare
 * what the methods make of them, often from a table of cases. The later ones build an answer with
 * server::Answer, sign it with a session id and hand it to the user manager. There the order
 * matters: signature, checksum and result come first, and a rejected answer must leave the old
 * values as they were.
 */
#include "cipher/Signature.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "franchise/FrInfo.h"
#include "franchise/FrManager.h"
#include "server/Answer.h"
#include "tests/game/Answered.h"
#include "tests/game/GameFixture.h"

namespace {

class PlayerTest : public GameTest {
 protected:
  // References to objects the base fixture has already made, so a test changes the game's own
  // state and not a copy.
  UserManager& user = *game->userManager;
  UserInfo& player = *game->userManager->userInfo;
};

TEST_F(PlayerTest, GainsLevelsWithWhatIsLeftOver) {
  // A level costs 100 times its number. From level 1, 250 pays 100 and leaves 150, short of the
  // 200 for level 3; 300 pays both exactly. Level 0 costs nothing, so 10 is left at level 1. At
  // 998, 99700 + 500 pays 99800 and reaches 999, where the remaining 400 is dropped, and later
  // gains are dropped as well.
  struct {
    int level, exp, gained, levels, newLevel, newExp;
  } const cases[] = {{1, 0, 250, 1, 2, 150}, {1, 0, 300, 2, 3, 0},         {1, 50, 49, 0, 1, 99},
                     {0, 0, 10, 1, 1, 10},   {998, 99700, 500, 1, 999, 0}, {999, 0, 500, 0, 999, 0}};
  for (const auto& one : cases) {
    // Both scales start alike, so one table serves for both methods. Each returns the number of
    // levels gained, not the new level.
    player.level = player.socialLevel = one.level;
    player.exp = player.socialExp = one.exp;
    EXPECT_EQ(user.addExpAndCheckLevleUp(one.gained), one.levels) << one.level;
    EXPECT_EQ(user.addSocialExpAndCheckLevleUp(one.gained), one.levels);
    EXPECT_EQ(std::pair(player.level, player.exp), std::pair(one.newLevel, one.newExp));
    EXPECT_EQ(std::pair(player.socialLevel, player.socialExp), std::pair(one.newLevel, one.newExp));
  }
  // Nothing is set beforehand, so this counts from what the fixture gives: 1200 brings two levels
  // and leaves 100.
  EXPECT_EQ(user.addFoodBankExpAndCheckLevleUp(1200), 2);
  EXPECT_EQ(player.foodBankExp, 100);
}

TEST_F(PlayerTest, BasePricesAreNoGold) {
  player.gold = 1000;
  // One amount per source, so EARN_SOURCES must not exceed the seven given. They add up to 305, of
  // which 185 count as earned; the sources worth the other 120 are left out. The net is 1000 - 185
  // = 815.
  constexpr std::array amounts{100, 80, 20, 50, 40, 10, 5};
  for (int source = 0; source < EARN_SOURCES; ++source) player.earnGold(source, amounts[source]);
  // The first number past the range and the one before it: both give 0 and leave the sum below
  // unchanged.
  EXPECT_EQ(player.earnGold(EARN_SOURCES, 100), 0);
  EXPECT_EQ(player.earnGold(-1, 100), 0);
  EXPECT_EQ(player.getEarnGold(), 185);
  EXPECT_EQ(player.getNetGold(), 815);
}

// The game itself changes these another way.
TEST_F(PlayerTest, WhatIsSetIsWhatCounts) {
  player.setGold(900);
  player.setCash(80);
  player.setDiamond(7);
  EXPECT_EQ(std::tuple(player.getBalance(rules::GOLD), player.getBalance(rules::VIRORU),
                       player.getBalance(rules::DIAMOND)),
            std::tuple(900, 80, 7));
  // Each call returns the new total, which equals the amount added because the player starts
  // without any. The calls may run in any order, which does no harm as each has its own counter.
  EXPECT_EQ(std::tuple(user.addScroll(1), user.addPotion(2), user.addBook(3)), std::tuple(1, 2, 3));
  player.setSpecialPoint(50);
  EXPECT_EQ(player.subSpecialPoint(8), 42);

  // Four are set and one is added, hence the 5 below.
  player.setBoatItem(9, 4);
  player.addBoatItem(9);
  player.setTruckItem(2, 3);
  player.setDroneItem(1, 2);
  EXPECT_EQ(std::tuple(player.getBoatItem(), player.getTruckItem(2), player.getDroneItem(1)),
            std::tuple(5, 3, 2));

  player.setSellCnt(1);
  player.setBuyDiamond(2);
  // These add to their counter and return the sum: 1 + 1 = 2 sales and 2 + 1 = 3 diamonds, while
  // the other three start from 0. The getters afterwards show that the sums were also stored.
  EXPECT_EQ(std::tuple(player.sellCnt(1), player.buyDiamond(1), player.buyCash(4), player.earnExp(5),
                       player.sellGold(6)),
            std::tuple(2, 3, 4, 5, 6));
  EXPECT_EQ(std::tuple(player.getSellCnt(), player.getBuyDiamond(), player.getBuyCash(), player.getEarnExp(),
                       player.getSellGold()),
            std::tuple(2, 3, 4, 5, 6));
}

TEST_F(PlayerTest, VipLevelsEndAtTen) {
  struct {
    // 950 + 50 reaches 1000, which is level 10 and calls for the popup. 1100 is still level 10, so
    // nothing is announced, and 120 + 30 stays within level 1.
    int exp, gained, level, popup;
  } const cases[] = {{950, 50, 10, 1}, {1000, 100, 10, 0}, {120, 30, 1, 0}};
  for (const auto& one : cases) {
    player.vipExp = one.exp;
    // The first case sets the flag, so without this the second would see a popup that isn't its
    // own.
    player.vipLevelPopup = 0;
    player.addVipExp(one.gained);
    EXPECT_EQ(player.getVipLevel(), one.level);
    EXPECT_EQ(player.vipLevelPopup, one.popup) << one.exp;
  }
}

TEST_F(PlayerTest, SkillsCostWhatTheTableSays) {
  // Each step costs 100 more than the one before: 100, then 200 more, then 300 more, up to 7800 at
  // level 12. Level 0 and level 13, one past the last price, both give 0.
  constexpr std::array costs{0, 100, 300, 600, 1000, 1500, 2100, 2800, 3600, 4500, 5500, 6600, 7800, 0};
  for (int level = 0; level < static_cast<int>(costs.size()); ++level) {
    EXPECT_EQ(UserInfo::getFoodStorageSkillSp(level), costs[level]) << level;
  }
}

TEST_F(PlayerTest, SeasonalRecipesAreCountedThroughTheirSets) {
  for (const int type : {0, 3}) {
    player.eventFood.emplace_back(engine::make<EventFoodInfo>());
    player.eventFood.back()->type = type;
    // Positions 1 and 4 are on in both sets. Counting runs through the first set and then the
    // next, so numbers 0 and 1 fall in category 11 and numbers 2 and 3 in category 14, which is 11
    // plus the type. Number 4 is one past the last and gives -1 for both.
    player.eventFood.back()->recipeOn = {0, 1, 0, 0, 1};
  }
  struct {
    int number, category, index;
  } const cases[] = {{0, 11, 1}, {1, 11, 4}, {2, 14, 1}, {3, 14, 4}, {4, -1, -1}};
  for (const auto& one : cases) {
    int category = -1;
    int index = -1;
    player.getHalloweenFood(one.number, category, index);
    EXPECT_EQ(std::pair(category, index), std::pair(one.category, one.index)) << one.number;
  }
  EXPECT_EQ(player.getEventFoodInfoByCategory(14)->type, 3);
  EXPECT_FALSE(player.getEventFoodInfoByCategory(5));
}

TEST_F(PlayerTest, ASalesMissionEndsWithItsLastReport) {
  constexpr int lastReport = 1200;
  FrWarInfo& mission = *user.frWarInfo;
  FrManager& club = *game->frManager;
  // Read once, in whole seconds, so the checks below hold as long as the server time stays within
  // that second.
  const auto now = static_cast<int>(user.getServerTimeMillis() / 1000);
  mission.endTime = now + 1;
  EXPECT_FALSE(user.isWarActive()) << "there is none";
  // An end in the future isn't enough; a mission also needs its number.
  mission.warId = 3;
  EXPECT_TRUE(user.isWarActive());
  EXPECT_NE(club.getWarInterval(), lastReport);
  // The second in which it ends still belongs to the mission, and the interval changes to that of
  // the last report. One second later the mission is over.
  mission.endTime = now;
  EXPECT_TRUE(user.isWarActive());
  EXPECT_EQ(club.getWarInterval(), lastReport);
  mission.endTime = now - 1;
  EXPECT_FALSE(user.isWarActive());
}

TEST_F(PlayerTest, NamesTheShopInBothLanguages) {
  player.shopNumber = 12;
  EXPECT_EQ(player.getShopName2(), "Kelpmoor No.12");
  // The names are put together at the time of the call, so the same player reads differently from
  // here on. In Korean the second form is longer than the first.
  speakKorean();
  EXPECT_EQ(player.getShopName(), "켈프무어 12호점");
  EXPECT_EQ(player.getShopName2(), "요스카켈프무어 12호점");
}

TEST_F(PlayerTest, EveryOpenRecipeMayHaveAFoodTable) {
  MyShop* shop = openShop();
  for (const int level : {0, 3, 9}) {
    shop->ovenList.emplace_back(engine::make<OvenDeco>(0));
    shop->ovenList.back()->Init();
    shop->ovenList.back()->chef->setId(level);
    shop->ovenList.back()->chef->upgradeLevel = level;
  }
  player.eventFood.emplace_back(engine::make<EventFoodInfo>());
  // All five are on but two are bought, and the bought ones are what the seasonal count of 2 goes
  // by.
  player.eventFood.back()->recipeBuy = {1, 0, 1, 0, 0};
  player.eventFood.back()->recipeOn = {1, 1, 1, 1, 1};
  shop->ovenList.back()->chef->setId(8);
  player.setCoupon(3, 10);
  EXPECT_EQ(user.getOpenRecipe(KITCHEN_RECIPES), 2 + (2 + 3 + 1) + (2 + 6));
  EXPECT_EQ(user.getOpenRecipe(SEASONAL_RECIPES), 2);
  EXPECT_EQ(user.getOpenRecipe(CAFE_RECIPES), 0);
  // 16 kitchen recipes and 2 seasonal ones allow 18 tables. With 17 standing there is room for one
  // more, and the next one uses it up.
  for (int i = 0; i < 17; ++i) shop->foodTableList.emplace_back(engine::make<FoodTable>(0));
  EXPECT_EQ(user.checkFoodTable(), 1);
  shop->foodTableList.emplace_back(engine::make<FoodTable>(0));
  EXPECT_EQ(user.checkFoodTable(), 0);
}

// --- The login answer ---

class LoginAnswerTest : public PlayerTest {
 protected:
  // What the server says about the player, and perhaps an altered state text.
  bool answer(const std::string& values, const char* altered = "") {
    const std::string session = "session1";
    server::Answer body;
    // The session id is sent inside the very part that is signed with it, as the player has none
    // before the login.
    body.addSigned("userInfo", "<sessionId>" + session + "</sessionId>" + values, session);
    body.add("decoInfo", std::string("layout") + altered);
    body.add("whaleInfo", "whales");
    // Always made from the unaltered texts, in the order layout, then whales. With "!" added, the
    // layout that is sent no longer matches it, although the signature of the player's values is
    // still right.
    body.add("shopInfoCRC2", cipher::getEncCrc("layoutwhales", session));
    return answered(user, body.document(1075, 0));
  }
};

TEST_F(LoginAnswerTest, OddValuesMeanTheUsualOnes) {
  // Set first, so that the -1 for the language can be seen to leave the choice alone.
  game->option->lang = 1;
  ASSERT_TRUE(
      answer("<bikeWhere>-1</bikeWhere><bikeFoodId1>5</bikeFoodId1><videoAdCntPerDay>0</videoAdCntPerDay>"
             "<videoAdCookingFinishCntPerDay>-5</videoAdCookingFinishCntPerDay><warMemberCnt>0</warMemberCnt>"
             "<lang>-1</lang><petId>-1</petId><storageIndex>2</storageIndex><friendStorage>-1</friendStorage>"
             "<iconBg>-1</iconBg><icon>-1</icon><frJoinRequest>12</frJoinRequest><maxFriend>45</maxFriend>"
             "<timeDiff>100</timeDiff>"));
  EXPECT_EQ(player.bikeWhere, -1);
  // With bikeWhere at -1 the food that was sent, 5, isn't taken.
  EXPECT_EQ(player.bikeFoodId[0], 0);
  EXPECT_EQ(player.videoAdCntPerDay, 10);
  EXPECT_EQ(player.videoAdCookingFinishCntPerDay, 3);
  EXPECT_EQ(player.warMemberCnt, 5);
  // Here -1 is a value in its own right and is kept, whereas iconBg turns the same number into 0.
  EXPECT_EQ(player.petId, -1);
  EXPECT_EQ(game->option->lang, 1);
  // The -1 sent for this storage is replaced by the storageIndex of the same answer.
  EXPECT_EQ(player.friendStorage[0], 2);
  EXPECT_EQ(player.iconBg, 0);
  EXPECT_EQ(user.frInfo->joinRequest, 12);
  EXPECT_EQ(user.frInfo->frId, 0);
  EXPECT_EQ(user.likeLimit, 4);
  EXPECT_EQ(user.shopTexts[WHALE_INFO], "whales");
}

TEST_F(LoginAnswerTest, NothingOfAnAlteredAnswerIsTaken) {
  // Gold stands in the signed part, which is intact; it still has to be refused, because the
  // answer counts as a whole.
  EXPECT_FALSE(answer("<gold>5</gold>", "!"));
  EXPECT_EQ(user.getResult(), -1);
  EXPECT_EQ(user.getErrMsg(), "User data was corrupted.");
  EXPECT_EQ(player.gold, 0);
  EXPECT_TRUE(player.sessionId.empty());
}

// --- Answers of other requests ---

TEST_F(PlayerTest, HowLongThePlayerWasAwayIsTakenFromASignedAnswerAlone) {
  player.sessionId = "session1";
  // Signs the same duration with the given key. Parsing compares it with the player's session id,
  // so "session2" is refused and leaves the duration at 0.
  const auto tell = [&](const char* key) {
    server::Answer body;
    body.addSigned("userInfo", "<duration>90.7</duration>", key);
    pugi::xml_document answer;
    answer.load_string(body.document(0, 0).c_str());
    return user.parseGetDuration(answer.document_element().child("body"));
  };
  EXPECT_FALSE(tell("session2"));
  EXPECT_EQ(user.getResult(), -1);
  EXPECT_EQ(player.duration, 0);
  EXPECT_TRUE(tell("session1"));
  // The fraction is cut off, not rounded: 90.7 gives 90.
  EXPECT_EQ(player.duration, 90);
  player.sessionId = "";
  EXPECT_FALSE(tell(""));
}

TEST_F(PlayerTest, OnlyAPlayerWithAnAccountHasARecordToStore) {
  EXPECT_FALSE(user.encodeUserInfo());
  player.userId = 7;
  // Decoding reads back what encoding has just stored, so the order of the two matters.
  EXPECT_TRUE(user.encodeUserInfo() && user.decodeUserInfo());
}

TEST_F(PlayerTest, ARefusedExportGivesNoCode) {
  player.accountCode = "old";
  // The new code is in the answer both times, so the result alone decides whether it replaces the
  // old one.
  const auto give = [&](int result) {
    server::Answer body;
    body.add("accountCode", "new");
    return answered(user, body.document(11049, result));
  };
  EXPECT_FALSE(give(7000));
  EXPECT_EQ(player.accountCode, "old");
  EXPECT_TRUE(give(0));
  EXPECT_EQ(player.accountCode, "new");
}

}  // namespace
