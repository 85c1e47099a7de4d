/*
 * Lists the boat's popups and prepares the boat they show. The helpers change the one BoatOrder
 * that stands on the player's floor and return it, so an entry can pass it straight to a popup.
 * busy() and visiting() both build on boat(), which first clears what an earlier entry may have
 * left. The visit itself is kept in the shared BoatOrderManager.
 */
#include "Kelpmoor.h"
#include "boatOrder/BoatNextOrderPopup.h"
#include "boatOrder/BoatOrder.h"
#include "boatOrder/BoatOrderManager.h"
#include "boatOrder/BoatOrderPopup.h"
#include "boatOrder/BoatParts.h"
#include "boatOrder/BoatUpgrade.h"
#include "parts/BuyParts.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"

namespace {

// Makes no new boat: the one on the floor is set to the level, and an upgrade left running by
// busy() is ended.
BoatOrder* boat(int level) {
  auto* boat = ownFloor()->thing<BoatOrder>();
  boat->upgradeLevel = level;
  boat->upgrading = false;
  boat->upgradeEndTime = 0;
  return boat;
}

BoatOrder* busy(int level) {
  BoatOrder* upgraded = boat(level);
  upgraded->upgrading = true;
  // This has to follow boat(), which sets the end time to 0. 9000 seconds are two and a half
  // hours.
  upgraded->upgradeEndTime = static_cast<std::int64_t>(m_kelpmoor->userManager->getServerTimeSecs()) + 9000;
  return upgraded;
}

// It comes or has come so many seconds ago. One row is loaded and another half.
BoatOrder* visiting(int level, double arrived) {
  // A negative number of seconds puts the arrival in the future: -4000 means it comes in 4000
  // seconds. With 4000 it came that long ago, and 46,000 of the 50,000 seconds of its stay are
  // left.
  const double arrival = m_kelpmoor->userManager->getServerTimeSecs() - arrived;
  m_kelpmoor->boatOrderManager->visit = {
      .arrivalTime = arrival,
      .departureTime = arrival + 50'000,
      .rows = {{{0, 0, 40, 0}, {0, 1, 180, 15}, {0, 0, 12, 0}, {1, 0, 240, 5}}}};
  BoatOrder* visitor = boat(level);
  // Called by hand as if the order's information had just come, so the visit and the level have to
  // be set before it.
  visitor->onGetBoatOrderInfoCompleted();
  return visitor;
}

void openMissingParts() {
  openPopup<PartsPopup>(boatParts(), missingForBoat(30), engine::Callback<>());
}

// Where an entry has a comma, as the one for a part has, boat(1) runs first and just for its
// effect on the floor's boat.
const Screens BOAT(Screens::RESTAURANT,
                   {
                       {"Boat, dock for repair", [] { openPopup<BoatUpgrade>(boat(0)); }},
                       {"Boat, dock being repaired", [] { openPopup<BoatUpgrade>(busy(0)); }},
                       {"Boat, next order", [] { openPopup<BoatNextOrderPopup>(visiting(1, -4000)); }},
                       {"Boat, upgrade", [] { openPopup<BoatUpgrade>(boat(1)); }},
                       {"Boat, being upgraded", [] { openPopup<BoatUpgrade>(busy(2)); }},
                       {"Boat, last level", [] { openPopup<BoatUpgrade>(boat(3)); }},
                       {"Boat, what a level changes", [] { openPopup<BoatUpgradeInfo>(1); }},
                       {"Boat, missing parts", openMissingParts},
                       {"Boat, part",
                        [] { boat(1), openPopup<BuyParts>(boatParts(), 3, engine::Callback<>()); }},
                       {"Boat, order", [] { openPopup<BoatOrderPopup>(visiting(1, 4000)); }},
                       {"Boat, order of the best", [] { openPopup<BoatOrderPopup>(visiting(3, 4000)); }},
                   });

}  // namespace
