/*
 * Raises everything that has levels to its top and compares game and server after each one. The
 * fixture writes a record with huge balances and the needed parts, logs in and opens the
 * restaurant or the cafe. raiseToTheTop() then starts an upgrade, lets its time pass, and notes
 * the balances shown before a new login fetches the server's. The tests list what is raised, and
 * the cafe test adds a built stair and a furnished cafe to the record first.
 */
#include <map>
#include <string>

#include "bikeOrder/BikeOrder.h"
#include "boatOrder/BoatOrder.h"
#include "cafe/Cafe.h"
#include "cafe/CafeManager.h"
#include "cafe/Stair.h"
#include "carOrder/CarOrder.h"
#include "character/manager/ManagerInfo.h"
#include "character/server/ServerInfo.h"
#include "deco/CashierDeco.h"
#include "deco/FloorAcc.h"
#include "deco/OvenDeco.h"
#include "drone/Drone.h"
#include "foodBank/FoodBank.h"
#include "foodStorage/FoodStorageManager.h"
#include "foodStore/FoodStore.h"
#include "foodTruck/FoodTruck.h"
#include "franchiseShop/FranchiseShop.h"
#include "rules/Ingredients.h"
#include "rules/Upgrades.h"
#include "tests/game/CourierFixture.h"

namespace {

// A player who can have every level of everything: old, famous, rich, and with all parts. No guest pays
// meanwhile.
class LevelsTest : public CourierTest {
 protected:
  LevelsTest() {
    std::map<std::string, std::string> record{
        {"level", "100"},
        {"bestScore", "5000000"},
        {"decoInfo", sent("<di h='13' v='13' bg='0' wa='0' fl='0' fe='0'><ov i='0' h='3' v='3' d='3'/><ca "
                          "i='0' h='7' v='1' d='3'/>"
                          "<fc i='0' h='9' v='6' d='0'/><fc i='1' h='1' v='0' d='1'/></di>")},
        {"foodInfo", ""},
        {"cafe.bestScore", "700"},
        {"cafe.foodInfo", ""}};
    // The record's keys come from the same rules that name the balances, so 1000 of each kind of
    // part are filled in without a list of names.
    for (const rules::Good paid : {rules::GOLD, rules::VIRORU, rules::DIAMOND})
      record[rules::balanceOf(paid)] = "1000000000";
    for (const rules::Good first :
         {rules::BOAT_PART, rules::TRUCK_PART, rules::DRONE_PART, rules::STORE_PART, rules::PANTRY_PART}) {
      for (int kind = 0; kind < rules::namesOf(first).kinds; ++kind)
        record[rules::balanceOf(first + kind)] = "1000";
    }
    become(record);
  }
  void open() {
    login();
    // Made after the login and before the shop is opened.
    game->foodStorageManager = engine::make<FoodStorageManager>();
    game->foodStorageManager->Init();
    shop = openShop();
    step(2);
  }
  void openCafe() {
    open();
    // The cafe's data has to be fetched before the cafe can be opened with it.
    learnOfCafe();
    cafe = Cafe::open(shop);
    shop->setFloor(1);
    cafe->showCafe(true);
    step(2);
  }
  void learnOfCafe() {
    // Throws instead of using ASSERT, since it is also called from toldPossessions(), which
    // returns a value and so can't hold one.
    if (!agreesTo(*game->cafeManager, [&] { game->cafeManager->getCafeInfo(); }))
      throw std::runtime_error(game->cafeManager->getErrMsg());
  }

  std::map<std::string, double> possessions() const {
    std::map<std::string, double> all{{"level", player.level}};
    for (const rules::GoodNames& names : rules::GOODS) {
      for (int kind = 0; kind < names.kinds; ++kind)
        all[rules::balanceOf(names.good + kind)] = player.getBalance(names.good + kind);
    }
    // The cafe's points are kept by its manager, and count only once a cafe is open.
    if (cafe) all["cafe.specialPoint"] = game->cafeManager->specialPoint;
    return all;
  }
  // The same as the server tells it.
  std::map<std::string, double> toldPossessions() {
    login();
    if (cafe) learnOfCafe();
    return possessions();
  }

  // Game and server agree on what each level has taken and given, and on its time.
  void raiseToTheTop(Upgradable* thing) {
    ASSERT_TRUE(thing);
    // Something already at its top would skip the loop and pass without a check.
    ASSERT_TRUE(thing->getLevelInfo(thing->upgradeLevel + 1));
    while (thing->getLevelInfo(thing->upgradeLevel + 1)) {
      const int next = thing->upgradeLevel + 1;
      SCOPED_TRACE(testing::Message() << "category " << thing->getUpgradeItem().category << ", item "
                                      << thing->getUpgradeItem().itemId << ", level " << next);
      thing->startUpgrade("", SaveReason::IN_PLAY);
      settle();
      step(3);
      // Some levels take time and others are done at once. One second more than the rest makes
      // sure that the end is reached.
      if (thing->upgrading) pass(thing->getRemainingTime() + 1);
      // The end may need several frames and answers, but after 100 the check below reports the
      // level as missing.
      for (int frame = 0; frame < 100 && thing->upgrading; ++frame) {
        step();
        settle();
      }
      ASSERT_EQ(thing->upgradeLevel, next);
      step(200);  // until it has all been counted
      pass(0);
      // Copied first, because toldPossessions() logs in and overwrites the player's balances.
      const auto shown = possessions();
      for (const auto& [good, amount] : toldPossessions()) ASSERT_EQ(shown.at(good), amount) << good;
    }
  }

  MyShop* shop = nullptr;
  Cafe* cafe = nullptr;
};

TEST_F(LevelsTest, GameAndServerAgreeOnTheRestaurants) {
  open();
  // A failed ASSERT leaves raiseToTheTop() alone, so the things after it are still tried.
  raiseToTheTop(shop->ovenList.front()->chef);
  raiseToTheTop(shop->serverList.front());
  raiseToTheTop(shop->cashierList.front()->cashier);
  raiseToTheTop(shop->lotteryMachine);
  raiseToTheTop(shop->foodStorage);
  raiseToTheTop(shop->thing<BoatOrder>());
  raiseToTheTop(shop->thing<BikeOrder>());
  raiseToTheTop(shop->thing<FoodTruck>());
  raiseToTheTop(shop->thing<Drone>());
  raiseToTheTop(shop->thing<FranchiseShop>());
  raiseToTheTop(shop->thing<FoodBank>());
  raiseToTheTop(shop->thing<Stair>());
}

TEST_F(LevelsTest, GameAndServerAgreeOnTheCafes) {
  // The restaurant's record from the constructor stays in use; the stair gets level 1 and the cafe
  // its ovens, till and food tables.
  become({{"upgradeInfo", levels({{rules::UPGRADE_STAIR, 1}})},
          {"cafe.decoInfo",
           sent("<di h='7' v='7' wa='0' fl='0' fe='0' st='0' ow='0' do='0'><ov i='0' h='0' v='0' "
                "d='3'/><ov i='1' h='2' v='0' d='3'/>"
                "<ov i='2' h='4' v='0' d='3'/><ca i='0' h='6' v='1' d='3'/><fc i='1' h='0' v='3' d='1'/>"
                "<fc i='20000' h='0' v='5' d='1'/></di>")}});
  openCafe();
  raiseToTheTop(cafe->manager);
  raiseToTheTop(cafe->ovenList.front()->chef);
  raiseToTheTop(cafe->cashierList.front()->cashier);
  raiseToTheTop(cafe->foodStorage);
  raiseToTheTop(cafe->pantry);
  raiseToTheTop(shop->thing<CarOrder>());
  // Each shelf has a level of its own and is raised separately.
  for (int shelf = 0; shelf < rules::SHELVES; ++shelf)
    raiseToTheTop(shop->thing<FoodStore>()->getShelfInfo(shelf));
}

}  // namespace
