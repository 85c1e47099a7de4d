/*
 * Draws the bike's next order into the player's record and sends the requests around a trip.
 * getOrderInfo draws before it writes the fields, so storing an order also makes sure that there
 * is one to store. Portions in the first slot mean that an order stands, and it is then kept;
 * clearOrder has to empty the record before another can be drawn.
 */
#include "bikeOrder/BikeOrderManager.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "bikeOrder/BikeOrder.h"
#include "common/QtUtil.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/OvenDeco.h"
#include "network/RequestFields.h"
#include "rules/Delivery.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/UserManager.h"

// --- The next order: two or three dishes, each of another chef ---

void BikeOrderManager::clearOrder() {
  player().bikeWhere = -1;
  player().bikeChefId = player().bikeFoodId = player().bikeFoodCnt = {};
}

void BikeOrderManager::drawOrder() {
  constexpr int draws = 10;  // until a dish is left out, for want of another chef
  UserInfo& order = player();
  // Checked apart from the dishes: the -1 that clearOrder leaves, or a number past the last
  // customer, is replaced even if dishes already stand.
  if (order.bikeWhere < 0 || order.bikeWhere >= rules::BIKE_CUSTOMERS)
    order.bikeWhere = QtUtil::MakeRand(0, rules::BIKE_CUSTOMERS - 1);
  const Shop& floor = *ownFloor();
  if (order.bikeFoodCnt[0] != 0 || floor.ovenList.empty()) return;
  const int level = floor.thing<BikeOrder>()->upgradeLevel;
  const int dishes = QtUtil::MakeRand(2, rules::BIKE_DISHES);
  order.bikeFoodCnt = {};
  // Moves on only when a dish is found, so the slots fill from the front without gaps and the
  // first one tells whether there is an order.
  int filled = 0;
  for (int dish = 0; dish < dishes; ++dish) {
    for (int draw = 0; draw < draws; ++draw) {
      const OvenDeco& oven =
          *floor.ovenList[QtUtil::MakeRand(0, static_cast<int>(floor.ovenList.size()) - 1)];
      const int chef = oven.itemId;
      const auto end = order.bikeChefId.begin() + filled;
      // Compares only with the slots filled by now. With two chefs and three dishes to draw, at
      // least one dish uses up its ten draws, and the order ends with two at most.
      if (std::find(order.bikeChefId.begin(), end, chef) != end) continue;
      const int recipe = QtUtil::MakeRand(0, rules::bikeRecipes(oven.chef->getUpgradeLevel()) - 1);
      const FoodInfo* food = m_kelpmoor->userManager->cookBookInfoManager->getFoodInfo(chef, recipe, 0);
      if (!food) continue;
      order.bikeChefId[filled] = chef;
      order.bikeFoodId[filled] = food->id;
      order.bikeFoodCnt[filled] = static_cast<int>(rules::bikeOrder(food->getAddedQuantity(), level));
      ++filled;
      break;
    }
  }
}

// --- Requests ---

RequestFields BikeOrderManager::getOrderInfo() {
  drawOrder();
  const UserInfo& order = player();
  RequestFields fields;
  fields.user().add("bikeWhere", order.bikeWhere);
  const auto add = [&fields](const char* name, const auto& values) {
    // The names count from 1: values[0] of bikeChefId goes out as bikeChefId1.
    for (std::size_t i = 0; i < values.size(); ++i) fields.add(name + std::to_string(i + 1), values[i]);
  };
  add("bikeChefId", order.bikeChefId);
  add("bikeFoodId", order.bikeFoodId);
  add("bikeFoodCnt", order.bikeFoodCnt);
  return fields;
}

Request* BikeOrderManager::bikeOrderSet() {
  return sendSigned(1064, getOrderInfo());
}

Request* BikeOrderManager::bikeOrderStart(const Reward& found, int exp, int gold, int bonus, std::int64_t end,
                                          bool usedStorage) {
  RequestFields fields;
  fields.userWithName();
  // "gold" is what the restaurant has earned.
  if (found.good == rules::GOLD) {
    fields.add("gold2", found.count);
  } else {
    fields.drawn(found.good, found.count);
  }
  RequestFields order;
  order.add("bikeGold", gold).add("bikeBonus", bonus).add("bikeTime", end).add("exp", exp);
  fields.earnings(1086, {.withStorage = usedStorage}, order).challenge(Action::SEND_BIKE);
  return sendSigned(1086, fields);
}

Request* BikeOrderManager::getBike(int cash) {
  return sendSigned(1040, RequestFields().user().add("cash", cash));
}

Request* BikeOrderManager::bikeOrderEnd() {
  return sendSigned(1056, RequestFields().user());
}
