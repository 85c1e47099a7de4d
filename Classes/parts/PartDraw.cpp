#include "parts/PartDraw.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "drone/Drone.h"
#include "drone/DroneManager.h"
#include "foodStore/FoodStoreManager.h"
#include "foodTruck/FoodTruck.h"
#include "foodTruck/FoodTruckManager.h"
#include "pantry/PantryManager.h"
#include "rules/Recipes.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/UserInfo.h"

namespace {

// Of a chef who is there. The next one comes when the last one has been collected.
bool needsRecipePiece(int line) {
  const UserInfo& player = *ownRestaurant()->owner;
  const int chefs = std::min<int>(std::ssize(ownFloor()->ovenList), RECIPE_LINES);
  return !player.checkCouponLock() && line < chefs && player.getCouponCnt(line) < rules::LEGEND_PIECES;
}

// Not before it is repaired.
bool needsDronePart(int kind) {
  return ownFloor()->thing<Drone>()->upgradeLevel > 0 && m_kelpmoor->droneManager->checkItemCnt(kind);
}

bool needsTruckPart(int kind) {
  const FoodTruck* truck = ownFloor()->thing<FoodTruck>();
  return truck && truck->upgradeLevel > 0 && m_kelpmoor->foodTruckManager->checkItemCnt(kind);
}

bool needsBoatPart(int kind) {
  return ownRestaurant()->owner->checkBoatItemCnt(kind);
}

// Which kinds are still of use, counted from 0; where parts are sold, the trade knows (parts/PartTrade.h).
// Parts without a row are never drawn.
constexpr struct {
  rules::Good part;
  bool (*isUseful)(int kind);
} PARTS[] = {
    {rules::RECIPE_PIECE, needsRecipePiece},
    {rules::BOAT_PART, needsBoatPart},
    {rules::STORE_PART, [](int kind) { return m_kelpmoor->foodStoreManager->checkItemCnt(kind); }},
    {rules::PANTRY_PART, [](int kind) { return m_kelpmoor->pantryManager->checkItemCnt(kind); }},
    {rules::TRUCK_PART, needsTruckPart},
    {rules::DRONE_PART, needsDronePart},
};

std::vector<rules::Good> neededKinds(rules::Good part) {
  std::vector<rules::Good> needed;
  for (const auto& row : PARTS) {
    if (row.part != part) continue;
    for (int kind = 0; kind < rules::namesOf(part).kinds; ++kind)
      if (row.isUseful(kind)) needed.push_back(part + kind);
  }
  return needed;
}

// What the cafe takes of each kind is the same. One that has fallen far behind the others comes next.
rules::Good farBehind(rules::Good part) {
  if (part != rules::STORE_PART && part != rules::PANTRY_PART) return rules::NOTHING;
  std::vector<std::pair<double, rules::Good>> owned;
  double all = 0;
  for (int kind = 0; kind < rules::namesOf(part).kinds; ++kind) {
    owned.emplace_back(ownRestaurant()->owner->getBalance(part + kind), part + kind);
    all += owned.back().first;
  }
  std::ranges::sort(owned);
  const bool isBehind = owned[0].first < owned[1].first && owned[0].first < std::floor(all / 5);
  return isBehind ? owned[0].second : rules::NOTHING;
}

}  // namespace

rules::Good drawPart(rules::Good part) {
  const std::vector<rules::Good> needed = neededKinds(part);
  if (needed.empty()) return rules::NOTHING;
  if (part == rules::RECIPE_PIECE) ownRestaurant()->owner->lockCoupon(true);
  if (const rules::Good next = farBehind(part); next != rules::NOTHING) return next;
  return needed[QtUtil::MakeRand(0, static_cast<int>(needed.size()) - 1)];
}

rules::Good drawPart(rules::Good part, int chances) {
  constexpr int all = 500;
  return QtUtil::MakeRand(0, all) < chances ? drawPart(part) : rules::NOTHING;
}
