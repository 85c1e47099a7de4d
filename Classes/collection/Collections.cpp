/*
 * Holds the constant table behind the tabs of the collection shop. Each row covers a run of
 * consecutive goods, and the rows of parts also carry their trade, a repair check and the words
 * for a failed check.
 */
#include "collection/Collections.h"

#include <algorithm>

#include "boatOrder/BoatOrder.h"
#include "boatOrder/BoatParts.h"
#include "drone/Drone.h"
#include "drone/DroneParts.h"
#include "foodStore/StoreParts.h"
#include "foodTruck/FoodTruck.h"
#include "foodTruck/TruckParts.h"
#include "pantry/PantryParts.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/UserInfo.h"

namespace {

// A vehicle that is not on the floor counts as not repaired, just like one at upgrade level 0.
template <class Vehicle>
bool isRepaired() {
  const Vehicle* vehicle = ownFloor()->thing<Vehicle>();
  return vehicle && vehicle->upgradeLevel > 0;
}

// The floor itself is the test: without it, the stairs still have to be repaired.
bool hasCafe() {
  return ownFloor(1);
}

constexpr Words STAIRS{"먼저 2층 계단을 수리하세요.",
                       "You need to repair the stairs to the 2nd floor first."};

// In the order of their tabs.
constexpr Collection COLLECTIONS[] = {
    {rules::TRUCK_PART,
     3,
     truckParts,
     isRepaired<FoodTruck>,
     {"먼저 푸드 트럭을 수리하세요.", "You need to repair the food truck first."}},
    {rules::RECIPE_PIECE, RECIPE_LINES},
    {rules::BOAT_PART,
     10,
     boatParts,
     isRepaired<BoatOrder>,
     {"먼저 선착장을 수리하세요.", "You need to repair the dock first."}},
    {rules::MASTERY_COUPON, 1},
    {rules::DRONE_PART,
     3,
     droneParts,
     isRepaired<Drone>,
     {"먼저 드론을 수리하세요.", "You need to repair the drone first."}},
    {rules::SCROLL, 3},
    {rules::STORE_PART, 3, storeParts, hasCafe, STAIRS},
    {rules::PANTRY_PART, 3, pantryParts, hasCafe, STAIRS},
};

}  // namespace

std::span<const Collection> collections() {
  return COLLECTIONS;
}

// The end of a run is excluded: with 10 kinds, BOAT_PART + 9 belongs to the row and BOAT_PART + 10
// does not. The good must lie in one of the rows, as the search result is dereferenced directly.
const Collection& collectionOf(rules::Good good) {
  return *std::ranges::find_if(COLLECTIONS, [good](const Collection& one) {
    return good >= one.first && good < one.first + one.kinds;
  });
}
