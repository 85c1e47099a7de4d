/*
 * Lists the server's events and keeps the mark for new ones up to date. Opening the screen draws
 * the list and asks the server for it; the answer redraws it and clears the count of new events.
 * When offers change while it is open, it redraws at once and asks again just if something is new.
 */
#include "event/Event2.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "event/EventItemInfo2.h"
#include "event/EventManager2.h"
#include "network/Request.h"
#include "shop/Feature.h"
#include "shop/StatusBar.h"
#include "user/UserInfo.h"

bool Event2::init() {
  return read("ccb/event/event.ccbi");
}

void Event2::show(engine::Node* over) {
  ListScreen::show(over);
  ask();
}

void Event2::ask(Wait wait) {
  // Tells the server the last event the player is known to have seen.
  const int seen = static_cast<int>(player().lastEventId);
  askServer(m_kelpmoor->eventManager2->getEventList(seen), this, &Event2::onGetEventListCompleted, wait);
}

// What is new shows at once. The server has to hear that the player sees it, or it were new again at the next
// start.
void Event2::offersChanged() {
  // New is either a count above 0 or an id beyond the last one seen: with lastEventId 12, event 13
  // is new.
  const bool isNew = player().newCnt.event2 > 0 ||
                     std::ranges::any_of(m_kelpmoor->eventManager2->events(), [&](const auto& event) {
                       return event->eventId > player().lastEventId;
                     });
  refreshList();
  if (isNew) ask(Wait::UNNOTICED);
}

void Event2::onGetEventListCompleted() {
  refreshList();
  // cellCount ignores its argument, so null will do.
  label("labelNoList")->setVisible(cellCount(nullptr) == 0);
  player().newCnt.event2 = 0;
}

void Event2::closeClicked() {
  // The count may have been cleared while this was open, so the bar draws it afresh.
  if (StatusBar* bar = statusBar()) bar->drawCnt();
  close();
}

void Event2::process() {
  for (EventItemInfo2* row : rows<EventItemInfo2>()) row->process();
}

int Event2::cellCount(engine::ListView* /*list*/) {
  return static_cast<int>(m_kelpmoor->eventManager2->events().size());
}

// The index is a position in the same list that cellCount measures, so a change of that list calls
// for a refresh.
engine::ListCell* Event2::makeRow(int index) {
  return engine::create<EventItemInfo2>(this, m_kelpmoor->eventManager2->events()[index]);
}

// Both are static because the feature refers to the buttons and is itself returned by reference.
const Feature& eventFeature() {
  static constexpr MenuButton buttons[] = {{"eventClicked", [] { openPopup<Event2>(); }}};
  static constexpr Feature feature{.buttons = buttons};
  return feature;
}
