/*
 * Opens the takeout popup and a guest's question, both on the guests of the player's own floor.
 */
#include "character/guest/Takeout.h"
#include "character/guest/TakeoutGuests.h"
#include "character/guest/ToGoGuestInfo.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tests/play/screens/Screens.h"

namespace {

// The first chef's guest is there, and the second's still has to wait.
TakeoutGuests* guests() {
  auto* guests = ownFloor()->thing<TakeoutGuests>();
  guests->done(1);
  // The call alone doesn't bring the guest. Nothing else moves them on within this function, so
  // process() is repeated until they have arrived.
  guests->call(0);
  while (guests->guestOf(0)->stage() != ToGoGuestInfo::ARRIVED) guests->guestOf(0)->process();
  return guests;
}

const Screens TAKEOUT(Screens::RESTAURANT, {
                                               {"Takeout", [] { openPopup<Takeout>(guests()); }},
                                               {"ToGoPopup", [] { guests()->guestOf(0)->ask(); }},
                                           });

}  // namespace
