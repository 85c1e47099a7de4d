/*
 * Gathers what the restaurant earned for a request to the server, and counts the recipes that
 * limit its food tables. readyForUpdate must come before getShopEarningInfo: it moves the earnings
 * from the record to the pending ones, which the report and getEarnGold then read. Sale counts
 * aren't moved; the report takes them from the record and resets them.
 */
#include <algorithm>

#include "Kelpmoor.h"
#include "deco/OvenDeco.h"
#include "foodStorage/FoodStorageManager.h"
#include "foodTruck/FoodTruck.h"
#include "franchise/FrManager.h"
#include "network/RequestFields.h"
#include "rules/Recipes.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "user/UserManager.h"

void UserManager::readyForUpdate(int opCode, int type) {
  // Pending amounts are replaced, not added to. Clearing the record's side lets sales made from
  // now on count toward the next request.
  for (int source = 0; source < EARN_SOURCES; ++source) {
    m_pendingEarnings[source] = userInfo->getEarnGold(source);
    userInfo->setEarnGold(source, 0);
  }
  userInfo->addUpdateCnt(opCode, type);
  m_kelpmoor->frManager->resetWarInterval();
}

int UserManager::getEarnGold() const {
  // The two base amounts are left out of the sum; the report sends them separately as goldFoodOrg
  // and goldFoodOrg2.
  return m_pendingEarnings[EARN_FOOD] + m_pendingEarnings[EARN_TIP] + m_pendingEarnings[EARN_FOOD_2] +
         m_pendingEarnings[EARN_TIP_2] + m_pendingEarnings[EARN_TRUCK];
}

std::string UserManager::getShopEarningInfo(bool withStorage, int floor) {
  const ShopInfoManager& catalogue = *m_kelpmoor->shopInfoManager;
  const Shop* shop = ownFloor();
  RequestFields fields;
  const auto earned = [&](const char* name, EarnSource source) {
    fields.add(name, m_pendingEarnings[source]);
  };
  const auto sold = [&](const char* name, EarnSource source) {
    fields.add(name, userInfo->getSaleCnt(source));
  };

  fields.add("storageIndex", userInfo->storageIndex[0]);
  earned("goldFood", EARN_FOOD);
  earned("goldFoodOrg", EARN_FOOD_BASE);
  sold("goldFoodCnt", EARN_FOOD);
  earned("goldTip", EARN_TIP);
  sold("goldTipCnt", EARN_TIP);
  fields.add("frId", frInfo->frId);
  fields.add("foodSellCntSum", userInfo->getFoodCntSum());
  fields.add("foodSellCnt", userInfo->getFoodCnt());
  if (shop) fields.state("foodInfo", catalogue.foodInfoToXml2(shop));

  // No shop, no cafe or an empty description all give an empty text, and then none of the second
  // floor's fields are added.
  const std::string secondFloor = shop && shop->cafe() ? catalogue.foodInfoToXml2(shop->cafe()) : "";
  if (!secondFloor.empty()) {
    fields.add("storageIndex2", userInfo->storageIndex[1]).state("foodInfo2", secondFloor);
    earned("goldFood2", EARN_FOOD_2);
    earned("goldFoodOrg2", EARN_FOOD_BASE_2);
    sold("goldFoodCnt2", EARN_FOOD_2);
    earned("goldTip2", EARN_TIP_2);
    sold("goldTipCnt2", EARN_TIP_2);
  }
  const FoodTruck* truck = shop ? shop->thing<FoodTruck>() : nullptr;
  // The truck's fields go along only when there is a truck and it earned at least 1 gold.
  if (truck && m_pendingEarnings[EARN_TRUCK] >= 1) {
    fields.add("foodTruckTouch", truck->getTouchCnt());
    earned("goldTruck", EARN_TRUCK);
    sold("goldTruckCnt", EARN_TRUCK);
  }
  if (withStorage) {
    const std::string storage = m_kelpmoor->foodStorageManager->foodStorageInfoToXml2(floor);
    if (!storage.empty()) fields.state("foodStorageInfo", storage).add("floor", floor);
  }
  fields.add("gold", getEarnGold());
  // Must follow the last use of `sold`, or the report would carry counts already reset. A second
  // report straight after this one would repeat the gold but not these counts.
  userInfo->resetSaleCnt();
  return fields.text();
}

// --- How many dishes the restaurant can sell, and so how many food tables it may have ---

int UserManager::getOpenRecipe(int kind) const {
  const Shop* shop = m_kelpmoor->getShop();
  if (!shop) return 0;
  // The owner of the shown restaurant counts here, who need not be the player.
  const UserInfo& owner = *shop->restaurant->owner;
  // Any kind other than kitchen and cafe counts as seasonal: the entries equal to 1 in all the
  // owner's event sets, with no regard to ovens.
  if (kind != KITCHEN_RECIPES && kind != CAFE_RECIPES) {
    int bought = 0;
    for (const auto& set : owner.eventFood) bought += static_cast<int>(std::ranges::count(set->recipeBuy, 1));
    return bought;
  }
  if (kind == CAFE_RECIPES) shop = shop->cafe();
  if (!shop) return 0;

  constexpr int mostByLevel = 6;
  int open = 0;
  for (const auto& oven : shop->ovenList) {
    const ChefInfo& chef = *oven->chef;
    if (kind == CAFE_RECIPES) {
      open += rules::recipesOfChef(chef.getUpgradeLevel());
    } else {
      // In the kitchen, upgrades beyond 6 open nothing by themselves: a chef at 8 counts as one at
      // 6. Further recipes come from enough pieces and from the master recipe, one each. The cafe
      // has neither the cap nor these extras.
      open += rules::recipesOfChef(std::min(chef.getUpgradeLevel(), mostByLevel));
      if (owner.getCouponCnt(chef.getId()) >= rules::LEGEND_PIECES) ++open;
      if (chef.checkMasterRecipeOpen()) ++open;
    }
  }
  return open;
}

int UserManager::checkFoodTable() const {
  const Shop* shop = m_kelpmoor->getShop2();
  if (!shop) return 0;
  const bool isCafe = shop->number() != 0;
  // Seasonal recipes add tables on the ground floor alone; every other floor number is treated as
  // the cafe.
  const int open =
      isCafe ? getOpenRecipe(CAFE_RECIPES) : getOpenRecipe(KITCHEN_RECIPES) + getOpenRecipe(SEASONAL_RECIPES);
  // With 12 open recipes, 11 tables answer 1 and 12 tables answer 0.
  return static_cast<int>(shop->foodTableList.size()) < open ? 1 : 0;
}
