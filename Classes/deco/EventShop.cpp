/*
 * Opens a decoration window at the event place with one captioned set of shelves, filled with the
 * entries of the event theme. It then asks the server for the list of events, and the window stays
 * usable without the answer.
 */
#include "deco/EventShop.h"

#include "Kelpmoor.h"
#include "common/Text.h"
#include "deco/ShopShelves.h"
#include "event/EventManager2.h"
#include "network/Request.h"
#include "shop/Shop.h"

bool EventShop::init() {
  constexpr int allEvents = -1;
  if (!openAt(&Shop::eventPlace, {{.caption = tr("이벤트 상점", "Event shop"),
                                   .shelves = {{.picture = "hud/event_shop.png",
                                                .entries = [] { return entriesOfTheme(EVENT_THEME); }}}}}))
    return false;
  askServer(m_kelpmoor->eventManager2->getEventList(allEvents), this, &EventShop::onGetEventListCompleted);
  return true;
}

// Without an answer the events of the start still hold.
void EventShop::onGetEventListCompleted(const Request&) {}
