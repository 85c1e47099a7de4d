/*
 * Puts a stand on the player's own floor into a known state, with a given number of dishes queued,
 * and opens its popups for the screen tests. Each entry clears the dishes of the one before, so
 * their order doesn't matter.
 */
#include "Kelpmoor.h"
#include "deco/SocialOvenDeco.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"

namespace {

SocialOvenDeco* standWith(int dishes, int sold) {
  SocialOvenDeco* stand = ownFloor()->socialOven;
  stand->cookings.clear();
  player().socialCookingSlot = 1;
  for (int dish = 0; dish < dishes; ++dish) {
    auto* cooking = engine::make<SocialCookingInfo>();
    cooking->foodId = dish;
    cooking->quantity = 5;
    cooking->cost = 300;
    stand->enqueue(*cooking, 1800);
    stand->addCooking(cooking);
  }
  // The first dish becomes the one on sale, with that many of its 5 portions gone. This needs at
  // least one dish in the queue.
  if (sold > 0) {
    stand->cookings[0]->status = Cooking::DONE;
    stand->cookings[0]->touch = sold;
  }
  return stand;
}

const Screens STAND(Screens::RESTAURANT, {
                                             {"Stand, cook book", [] { standWith(2, 3)->openCookBook(); }},
                                             {"Stand, cooking", [] { standWith(1, 0)->openCookingInfo(); }},
                                             {"Stand, on sale", [] { standWith(1, 3)->openCookingInfo(); }},
                                         });

}  // namespace
