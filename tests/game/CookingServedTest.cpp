/*
 * Cooks in the player's own shop against the test server and checks what a new start of the game
 * finds there. cook() sends the request and puts the dish on the oven, the clock is moved instead
 * of waiting, and addCookingCnt reports the dish as done. startAgain() then logs in and builds the
 * shop anew, so what is checked afterwards comes from the server. Progress that would take
 * hundreds of dishes is written into the player's record, and needs a login before the game knows
 * of it.
 */
#include <algorithm>

#include "cipher/Base64.h"
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/CookingInfo.h"
#include "cookbook/CookingManager.h"
#include "deco/OvenDeco.h"
#include "foodStorage/FoodStorageManager.h"
#include "present/PresentManager.h"
#include "rules/SeasonalRecipes.h"
#include "shop/ShopInfoManager.h"
#include "tests/game/ServedFixture.h"
#include "user/Rewards.h"

namespace {

// A new player's own kitchen, with the server's word for everything.
class CookingServedTest : public ServedTest {
 protected:
  // EXPECT is used because the ASSERT macros can't stand in a constructor.
  CookingServedTest() {
    game->foodStorageManager = engine::make<FoodStorageManager>();
    EXPECT_TRUE(game->shopInfoManager->Init());
  }

  OvenDeco& oven() { return *game->myShop->ovenList.front(); }
  FoodInfo& ramen() { return *user.cookBookInfoManager->getFoodInfoById(0, 0, 0); }
  // As the cook book does it.
  bool cook() { return cook(ramen()); }
  // Builds the request from the recipe, and takes the number of dishes already on the oven as the
  // slot: with two there, the new one gets slot 2. The dish is added only when the server has
  // agreed, so oven and server don't drift apart.
  bool cook(const FoodInfo& recipe) {
    const engine::Ref<CookingInfo> cooking = engine::make<CookingInfo>();
    cooking->chefId = oven().itemId;
    cooking->slotId = static_cast<int>(oven().cookings.size());
    cooking->category = recipe.category;
    cooking->foodId = recipe.id;
    cooking->quantity = recipe.getAddedQuantity();
    cooking->cost = recipe.getTotalCost();
    cooking->status = CookingInfo::COOKING;
    cooking->creDate = user.getServerTimeSecs();
    cooking->setCookingEndTime(cooking->creDate, recipe.sec, 0);
    CookingManager& requests = *game->cookingManager;
    if (!agreesTo(requests,
                  [&] { requests.CookingCreate(cooking, cooking->cost, recipe.getTotalDiscount(), "Mina"); }))
      return false;
    oven().cookings.push_back(cooking);
    return true;
  }
  // The restaurant as the server has it.
  void openShop() {
    scene = MyShop::scene();
    host.runScene(scene);
    step();
  }
  // The place of the player's month in the list, counted from 0. It counts on the month being in
  // there; otherwise the result would be the length of the list.
  int setOfThisMonth() const {
    const auto* month = std::ranges::find(rules::SEASONAL_MONTHS, player.month);
    return static_cast<int>(month - std::begin(rules::SEASONAL_MONTHS));
  }
  // What the player finds who starts the game again.
  void startAgain() {
    login();
    openShop();
  }
};

TEST_F(CookingServedTest, ADishGoesOnWhileTheGameIsClosedAndCountsOnce) {
  openShop();
  // Noted before cooking, since the new start replaces the player's figures. The dish costs 300.
  const double gold = player.gold;
  ASSERT_TRUE(cook());
  startAgain();
  EXPECT_EQ(player.gold, gold - 300);
  ASSERT_EQ(oven().cookings.size(), 1U);
  EXPECT_EQ(oven().cookings[0]->status, CookingInfo::COOKING);

  // A minute is enough for this dish. It is reported before the new start, which then has to find
  // it done and counted a single time.
  setTime(user.getServerTimeSecs() + 60);
  ramen().addCookingCnt(oven().cookings[0], "Mina");
  startAgain();
  EXPECT_EQ(oven().cookings.at(0)->status, CookingInfo::DONE);
  EXPECT_EQ(ramen().cookingCnt, 1);
}

TEST_F(CookingServedTest, APotionFinishesADishAtOnce) {
  openShop();
  ASSERT_TRUE(cook());
  // No cash and one potion. The clock hasn't been moved, so the potion alone makes the dish done.
  ramen().addCookingCnt(oven().cookings[0], "Mina", 0, 1);
  startAgain();
  EXPECT_EQ(oven().cookings.at(0)->status, CookingInfo::DONE);
  EXPECT_EQ(player.potion, 0);
}

TEST_F(CookingServedTest, StoredDishesAreThereTheNextTime) {
  FoodStorageManager& storage = *game->foodStorageManager;
  storage.Init();
  openShop();
  ASSERT_TRUE(cook());
  ASSERT_TRUE(cook());
  const int exp = player.exp;
  const int portions = oven().cookings[0]->quantity;
  // Asks the server to move dishes from the oven into the storage, with one number of portions for
  // each dish, and returns whether it agreed.
  const auto store = [&](std::vector<int> dishes) {
    return agreesTo(storage, [&] {
      storage.CookingMoveAll({{oven().itemId, std::move(dishes)}}, 0, {}, 0, 0);
    });
  };
  // The refusal is part of the test. It must leave the dishes on the oven, since both are stored
  // further down.
  EXPECT_FALSE(store({portions})) << "it still cooks";
  setTime(user.getServerTimeSecs() + 120);
  for (const auto& cooking : oven().cookings) ramen().addCookingCnt(cooking, "Mina");
  storage.addFood(&ramen(), 2 * portions, 0);
  ASSERT_TRUE(store({portions, portions}));
  startAgain();
  EXPECT_TRUE(oven().cookings.empty());
  // The login has to replace the stock that was added by hand and not add to it, or there would be
  // four times the portions of a dish.
  EXPECT_EQ(storage.getQuantity(0, 0, 0), 2 * portions);
  // Each dish brings a point of experience for every ten portions begun: 30 portions give 39 / 10
  // = 3, and 31 give 4.
  EXPECT_EQ(player.exp - exp, 2 * ((portions + 9) / 10));
}

TEST_F(CookingServedTest, ABoughtRecipeOfTheSeasonStays) {
  openShop();
  // Level, gold and cash are written to the player's record first, so that the purchase isn't
  // refused for want of them.
  become({{"level", "10"}, {"gold", "1000000"}, {"cash", "100"}});
  CookingManager& requests = *game->cookingManager;
  const int set = setOfThisMonth();
  ASSERT_TRUE(agreesTo(requests, [&] { requests.HalloweenRecipeBuy(set, 0, 1); }));
  login();
  ASSERT_EQ(player.eventFood.size(), 1U);
  const EventFoodInfo& bought = *player.eventFood[0];
  // Dish 0 of the set must be both bought and switched on after the login.
  EXPECT_EQ(std::tuple(bought.type, bought.recipeBuy[0], bought.recipeOn[0]), std::tuple(set, 1, 1));
}

TEST_F(CookingServedTest, WhoMastersAllOfAChefsRecipesOpensTheMasters) {
  std::string progress = "<foodInfo>";
  // These are the dishes that count towards the master's recipe. Dish 0 stands at 249 and the
  // others at 250, so one more ramen completes the last of them.
  for (const int dish : {0, 1, 2, 3, 4, 5, 6, 9})
    progress += "<food><chefId>0</chefId><foodId>" + std::to_string(dish) + "</foodId><cookingCnt>" +
                (dish == 0 ? "249" : "250") + "</cookingCnt></food>";
  become(
      {{"foodBaseInfo", cipher::base64_encode(progress + "</foodInfo>")},
       {"upgradeInfo", cipher::base64_encode("<upgradeInfo><upgrade><category>0</category><itemId>0</itemId>"
                                             "<upgradeLevel>6</upgradeLevel></upgrade></upgradeInfo>")}});
  startAgain();
  // Comes before the cooking, so that the counts expected below are those of this one dish.
  listGoals();
  ASSERT_TRUE(cook());
  setTime(user.getServerTimeSecs() + 60);
  ramen().addCookingCnt(oven().cookings[0], "Mina");
  settle();
  // Challenges are entered under their negated number, which keeps them apart from achievements in
  // the same list.
  expectCounted({{ACHIEVEMENT_COOKING, 1},
                 {-CHALLENGE_COOKING, 1},
                 {ACHIEVEMENT_MASTERED, 1},
                 {ACHIEVEMENT_MASTER_RECIPES, 1}},
                [this] { startAgain(); });
}

TEST_F(CookingServedTest, TheRewardForMasteryLiesInTheMailboxOnce) {
  openShop();
  const int set = setOfThisMonth();
  become({{"level", "10"}, {"gold", "2000000"}, {"cash", "100"}});
  CookingManager& requests = *game->cookingManager;
  ASSERT_TRUE(agreesTo(requests, [&] { requests.HalloweenRecipeBuy(set, 0, 1); }));
  const std::string progress = "<foodInfo><food><chefId>" + std::to_string(FIRST_SEASONAL_CATEGORY + set) +
                               "</chefId><foodId>0</foodId><cookingCnt>249</cookingCnt></food></foodInfo>";
  // With 249 cookings on the server, the first round below reaches mastery and the second goes
  // beyond it.
  become({{"foodBaseInfo", cipher::base64_encode(progress)}});
  startAgain();

  PresentManager& mailbox = *game->presentManager;
  // Fetches the mailbox anew, drops the presents that carry a message and counts the rest, so that
  // what was given for logging in doesn't disturb the count.
  const auto presents = [&] {
    EXPECT_TRUE(agreesTo(mailbox, [&] { mailbox.getPresentList(); }));
    // Those of the days on which the player came say so.
    std::erase_if(mailbox.presents, [](const auto& present) { return !present->message.empty(); });
    return mailbox.presents.size();
  };
  EXPECT_EQ(presents(), 0U);
  // The first round brings the count to 250 and with it the mastery and one present. The second
  // brings it to 251, which may add neither.
  for (int time = 0; time < 2; ++time) {
    listGoals();
    FoodInfo& dish = *user.cookBookInfoManager->getFoodInfo(FIRST_SEASONAL_CATEGORY + set, 0, 0);
    ASSERT_TRUE(cook(dish)) << requests.getErrMsg();
    setTime(user.getServerTimeSecs() + 2.0 * dish.sec);
    // The first dish is done but was never taken from the oven, so the second one stands at index
    // 1.
    dish.addCookingCnt(oven().cookings[time], "Mina");
    settle();
    Counts gained{{ACHIEVEMENT_COOKING, 1}, {-CHALLENGE_COOKING, 1}};
    if (time == 0) gained[ACHIEVEMENT_MASTERED] = 1;
    expectCounted(gained, [this] { startAgain(); });
    EXPECT_EQ(presents(), 1U);
  }
  const Reward& reward = mailbox.presents.back()->reward;
  // A reward other than diamonds needs a name to be shown.
  EXPECT_TRUE(reward.good == rules::DIAMOND || !reward.getName().empty());
  // A Ref of its own keeps the present alive, even if the mailbox drops it from the list on being
  // collected.
  const engine::Ref<PresentInfo> present = mailbox.presents.back();
  store(present->reward);
  EXPECT_TRUE(agreesTo(mailbox, [&] { mailbox.getPresent(present); })) << mailbox.getErrMsg();
}

}  // namespace
