#include "cookbook/CookBookInfoManager.h"
#include "cookbook/CookingInfo.h"
#include "cookbook/CookingManager.h"
#include "deco/OvenDeco.h"
#include "foodStorage/FoodStorageManager.h"
#include "shop/ShopInfoManager.h"
#include "tests/game/ServedFixture.h"

namespace {

// A new player's own kitchen, with the server's word for everything.
class CookingServedTest : public ServedTest {
 protected:
  CookingServedTest() {
    game->foodStorageManager = engine::make<FoodStorageManager>();
    EXPECT_TRUE(game->shopInfoManager->Init());
  }

  OvenDeco& oven() { return *game->myShop->ovenList.front(); }
  FoodInfo& ramen() { return *user.cookBookInfoManager->getFoodInfoById(0, 0, 0); }
  // As the cook book does it.
  bool cook() {
    const engine::Ref<CookingInfo> cooking = engine::make<CookingInfo>();
    cooking->chefId = oven().itemId;
    cooking->slotId = static_cast<int>(oven().cookings.size());
    cooking->quantity = ramen().getAddedQuantity();
    cooking->cost = ramen().getTotalCost();
    cooking->status = CookingInfo::COOKING;
    cooking->creDate = user.getServerTimeSecs();
    cooking->setCookingEndTime(cooking->creDate, ramen().sec, 0);
    CookingManager& requests = *game->cookingManager;
    if (!agreesTo(requests, [&] { requests.CookingCreate(cooking, cooking->cost, 0, "Mina"); })) return false;
    oven().cookings.push_back(cooking);
    return true;
  }
  // The restaurant as the server has it.
  void openShop() {
    scene = MyShop::scene();
    host.runScene(scene);
    step();
  }
  // What the player finds who starts the game again.
  void startAgain() {
    login();
    openShop();
  }
};

TEST_F(CookingServedTest, ADishGoesOnWhileTheGameIsClosedAndCountsOnce) {
  openShop();
  const double gold = player.gold;
  ASSERT_TRUE(cook());
  startAgain();
  EXPECT_EQ(player.gold, gold - 300);
  ASSERT_EQ(oven().cookings.size(), 1U);
  EXPECT_EQ(oven().cookings[0]->status, CookingInfo::COOKING);

  setTime(user.getServerTimeSecs() + 60);
  ramen().addCookingCnt(oven().cookings[0], "Mina");
  startAgain();
  EXPECT_EQ(oven().cookings.at(0)->status, CookingInfo::DONE);
  EXPECT_EQ(ramen().cookingCnt, 1);
}

TEST_F(CookingServedTest, APotionFinishesADishAtOnce) {
  openShop();
  ASSERT_TRUE(cook());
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
  const auto store = [&](std::vector<int> dishes) {
    return agreesTo(storage, [&] {
      storage.CookingMoveAll({{oven().itemId, std::move(dishes)}}, 0, {}, 0, 0);
    });
  };
  EXPECT_FALSE(store({portions})) << "it still cooks";
  setTime(user.getServerTimeSecs() + 120);
  for (const auto& cooking : oven().cookings) ramen().addCookingCnt(cooking, "Mina");
  storage.addFood(&ramen(), 2 * portions, 0);
  ASSERT_TRUE(store({portions, portions}));
  startAgain();
  EXPECT_TRUE(oven().cookings.empty());
  EXPECT_EQ(storage.getQuantity(0, 0, 0), 2 * portions);
  EXPECT_EQ(player.exp - exp, 2 * ((portions + 9) / 10));
}

TEST_F(CookingServedTest, ABoughtRecipeOfTheSeasonStays) {
  openShop();
  become({{"level", "10"}});
  CookingManager& requests = *game->cookingManager;
  ASSERT_TRUE(agreesTo(requests, [&] { requests.HalloweenRecipeBuy(4, 0, 1); }));
  login();
  ASSERT_EQ(player.eventFood.size(), 1U);
  const EventFoodInfo& january = *player.eventFood[0];
  EXPECT_EQ(std::tuple(january.type, january.recipeBuy[0], january.recipeOn[0]), std::tuple(4, 1, 1));
}

}  // namespace
