/*
 * Checks how rewards are named, priced, stored and handed to the player. give() books the amounts
 * at once and puts pictures and numbers on the shop, which step() and checkGoldList() then work
 * off; the tests look at the balances on both sides of that to see that nothing is added twice.
 * Decorations go into the storage instead of a balance.
 */
#include "user/Rewards.h"

#include <filesystem>

#include "deco/ItemInfo.h"
#include "engine/node/Label.h"
#include "shop/Notices.h"
#include "shop/ShopInfoManager.h"
#include "shop/StorageManager.h"
#include "tests/Folders.h"
#include "tests/game/GameFixture.h"
#include "user/GoodInfo.h"
#include "user/Payment.h"

namespace {

class RewardsTest : public GameTest {
 protected:
  MyShop* shop = openShop();
  UserInfo& player = *game->userManager->userInfo;
};

TEST_F(RewardsTest, EveryBalanceIsKeptSomewhere) {
  for (const rules::GoodNames& names : rules::GOODS) {
    if (*names.balance == '\0') continue;
    // A good with several kinds is tried at its third, so that the offset is followed, too. This
    // needs at least three kinds, or the code would run into the next good.
    const rules::Good good = names.good + (names.kinds > 1 ? 2 : 0);
    // Only the difference is compared, since a new player may already own some.
    const double before = player.getBalance(good);
    player.addBalance(good, 7);
    EXPECT_EQ(player.getBalance(good), before + 7) << names.balance;
  }
}

TEST_F(RewardsTest, WhatIsCollectedHasANameAndAPicture) {
  // The kinds of a good have consecutive codes from the first one on, so a count here that is too
  // high would ask for a neighbour's name.
  const std::pair<rules::Good, int> kinds[] = {
      {rules::TRUCK_PART, 3}, {rules::DRONE_PART, 3},   {rules::STORE_PART, 3}, {rules::PANTRY_PART, 3},
      {rules::BOAT_PART, 10}, {rules::RECIPE_PIECE, 9}, {rules::SCROLL, 3}};
  for (const auto& [first, count] : kinds) {
    for (int kind = 0; kind < count; ++kind) {
      EXPECT_NE(nameOf(first + kind), "") << first + kind;
      EXPECT_TRUE(std::filesystem::exists(BINARY_DIR + "/assets/" + pictureOf(first + kind)))
          << pictureOf(first + kind);
    }
  }
  EXPECT_EQ(nameOf(rules::RECIPE_PIECE + 5), "Skyblue recipe piece");
  // The name is looked up on each call, so the same code gives the Korean one from here on.
  // English has to be checked before this.
  speakKorean();
  EXPECT_EQ(nameOf(rules::RECIPE_PIECE + 5), "하늘색 레시피 조각");
}

TEST_F(RewardsTest, APriceTellsWhateverIsPaid) {
  // The wording depends on the good: an amount ahead of a name that takes a plural, or a part's
  // name followed by x 3.
  EXPECT_EQ(textOf({{rules::GOLD, 500}, {rules::BOOK, 2}}), "500 Gold and 2 Upgrade Finish Magic Books");
  EXPECT_EQ(textOf({{rules::TRUCK_PART + 1, 3}}), "Monkey Wrench x 3");
  EXPECT_EQ(textOf({{rules::LOTTERY_TICKET, 1}}), "1 lottery ticket");
}

TEST_F(RewardsTest, AllIsTheirsAtOnceAndOnlyThePicturesFly) {
  give(shop, {{rules::TRUCK_PART + 1, 2}, {rules::DIAMOND, 3}, {rules::LOTTERY_TICKET, 0}, {rules::GOLD, 50}},
       {.by = Giving::BANNER});
  // Run right after give() and again after 150 steps, which shows that the landing pictures add
  // nothing more.
  const auto expectAll = [this] {
    EXPECT_EQ(player.truckItem[1], 2);
    EXPECT_EQ(player.diamond, 3);
    EXPECT_EQ(player.gold, 50);
  };
  expectAll();
  // Four rewards leave two numbers: the diamonds have their banner, and a ticket with a count of 0
  // shows nothing.
  EXPECT_EQ(shop->numberList.size(), 2U) << "the diamonds have a banner";
  step(2);
  EXPECT_TRUE(find("nodeAll"));
  step(150);
  expectAll();
  EXPECT_TRUE(shop->goldList.empty());
}

// It opens what the player may press next.
TEST_F(RewardsTest, ANewLevelCountsAtOnceAndIsToldOnceItsPictureIsThere) {
  player.level = 5;
  // Exactly the missing experience is enough to rise. The level has to be set before, as
  // getNextExp() is asked while the arguments are put together.
  give(shop, {{rules::EXP, game->userManager->getNextExp()}});
  EXPECT_EQ(player.level, 6);
  EXPECT_FALSE(game->notices->has(Notice::LEVEL_UP));
  shop->checkGoldList();
  EXPECT_EQ(player.level, 6);
  EXPECT_TRUE(game->notices->has(Notice::LEVEL_UP));
}

TEST_F(RewardsTest, AnEventAddsToTheFirstReward) {
  // The bonus of 4 goes to the gold alone, 9 + 4 = 13, and has a number of its own: two rewards
  // make three.
  give(shop, {{rules::GOLD, 9}, {rules::EXP, 5}}, {.atOnce = true, .bonus = 4});
  EXPECT_EQ(shop->numberList.size(), 3U);
  shop->checkGoldList();
  EXPECT_EQ(player.gold, 13);
  EXPECT_EQ(player.exp, 5);
}

TEST_F(RewardsTest, ADecorationComesWithItsGrade) {
  constexpr int table = 2;
  const ItemInfo* item = game->shopInfoManager->getItemInfoByReward(table, 1);
  ASSERT_TRUE(item);
  // Grades count from 0 here and from 1 in the name, so itemGrade 1 reads "grade 2".
  const Reward reward{.good = rules::DECORATION, .count = 3, .decoId = table, .itemId = 1, .itemGrade = 1};
  EXPECT_EQ(reward.getName(), item->getName() + "(grade 2) x 3");
  store(reward);
  // Counted before give(), which reports saving the same three once more.
  EXPECT_EQ(game->storageManager->getCnt(item->kind, 1, 1), 3);
  give(shop, {reward});
  EXPECT_EQ(find<engine::Label>("ttf")->text(),
            "Saved " + item->getName() + "(grade 2) x 3 into the storage.");
  // An item that does not exist has an empty name and is no error.
  EXPECT_EQ(Reward({.good = rules::DECORATION, .decoId = table, .itemId = 99999}).getName(), "");
}

}  // namespace
