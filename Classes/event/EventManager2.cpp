/*
 * Keeps the timed events as the server sent them and tells which of them count for the player now.
 * parseEventList replaces the list as a whole, whether the call comes from readAnswer or from
 * outside with another answer that carries the events. The order of the list matters, because the
 * first match decides. The pointers that the queries return lead into this list, so whoever keeps
 * one beyond the next answer needs a Ref of its own.
 */
#include "event/EventManager2.h"

#include <algorithm>
#include <pugixml.hpp>
#include <utility>

#include "Kelpmoor.h"
#include "common/Option.h"
#include "event/Today.h"
#include "network/RequestFields.h"
#include "shop/Restaurant.h"
#include "user/Upgradable.h"
#include "user/UserManager.h"

namespace {

constexpr int CLAIM = 1023;
constexpr int LIST = 1024;
constexpr int CHECK_COUPON = 1026;

template <class Matches>
bool isFirstRunning(const std::vector<engine::Ref<EventInfo2>>& events, Matches matches) {
  // The time isn't part of the search, unlike in firstRunning. If the first event of a kind is
  // over and a second one runs, this gives false, while firstRunning finds the second.
  const auto first = std::ranges::find_if(
      events, [&](const auto& event) { return matches(*event) && event->isForPlayer(); });
  return first != events.end() && (*first)->isRunning(m_kelpmoor->userManager->getServerTimeSecs());
}

template <class Matches>
const EventInfo2* firstRunning(const std::vector<engine::Ref<EventInfo2>>& events, Matches matches) {
  const double now = m_kelpmoor->userManager->getServerTimeSecs();
  const auto found = std::ranges::find_if(events, [&](const auto& event) {
    // With the time tested inside the search, events that are over or still to come are passed
    // over and don't hide a later one.
    return event->isRunning(now) && matches(*event) && event->isForPlayer();
  });
  return found == events.end() ? nullptr : found->get();
}

}  // namespace

bool EventInfo2::isForPlayer() const {
  if (player().level < level) return false;
  if (upgrade == rules::FOR_EVERYBODY) return true;
  const Restaurant* restaurant = ownRestaurant();
  // Without a restaurant, without the thing that is needed, or with that thing still at level 0,
  // the event stays closed.
  const Upgradable* needed = restaurant ? restaurant->findOutside(upgrade) : nullptr;
  return needed && needed->upgradeLevel > 0;
}

EventManager2::EventManager2() = default;

EventManager2::~EventManager2() = default;

std::vector<engine::Ref<EventInfo2>> EventManager2::events() const {
  // Filters a copy, so m_events keeps the closed events, which can open later with a level or an
  // upgrade.
  std::vector<engine::Ref<EventInfo2>> shown = m_events;
  std::erase_if(shown, [](const auto& event) { return !event->isForPlayer(); });
  return shown;
}

int EventManager2::takeOpened() {
  const double now = m_kelpmoor->userManager->getServerTimeSecs();
  return static_cast<int>(std::ranges::count_if(m_events, [now](const auto& event) {
    // Counting also updates the flag, so an opening is reported once: the call that finds the
    // event open after it was closed counts 1, the next one 0. An event past its end gets its flag
    // too but isn't counted, and one that hasn't started yet is.
    const bool wasClosed = std::exchange(event->wasClosed, !event->isForPlayer());
    return wasClosed && !event->wasClosed && now <= event->endTime;
  }));
}

bool EventManager2::checkEvent(int eventType) const {
  return isFirstRunning(m_events, [&](const EventInfo2& event) { return event.eventType == eventType; });
}

bool EventManager2::checkEvent(int eventType, int subType) const {
  return isFirstRunning(m_events, [&](const EventInfo2& event) {
    return event.eventType == eventType && event.subType == subType;
  });
}

const EventInfo2* EventManager2::getEventInfo(int eventType) const {
  return firstRunning(m_events, [&](const EventInfo2& event) { return event.eventType == eventType; });
}

const EventInfo2* EventManager2::getEventInfo(int eventType, int subType) const {
  return firstRunning(m_events, [&](const EventInfo2& event) {
    return event.eventType == eventType && event.subType == subType;
  });
}

EventInfo2* EventManager2::getEventInfoByTheme(int theme) const {
  // isForPlayer isn't asked here, so this may find an event that events() leaves out.
  const auto found = std::ranges::find_if(
      m_events, [theme](const auto& event) { return event->theme == theme && !event->url.empty(); });
  return found == m_events.end() ? nullptr : found->get();
}

Request* EventManager2::getEventList(int lastEventId) {
  return sendPlain(LIST, RequestFields(2).user().add("lastEventId", lastEventId), m_kelpmoor->option->server);
}

Request* EventManager2::getEventReward(const EventInfo2* event) {
  // A coupon event counts as claimed whatever its receiveType, so that a decoration from it sends
  // the storage along too.
  const bool isClaimed = event->eventType == EVENT_COUPON || event->receiveType == EventInfo2::REWARD;
  return sendSigned(CLAIM, event->claimFields(event->eventId, isClaimed));
}

Request* EventManager2::checkCoupon(int eventId, const std::string& coupon) {
  return sendPlain(CHECK_COUPON, RequestFields(2).user().add("eventId", eventId).add("coupon", coupon),
                   m_kelpmoor->option->server);
}

void EventManager2::claimed(int eventId) {
  // Marks the event in the present list, so a row that is made from it later shows the check mark
  // at once.
  for (const auto& event : m_events)
    if (event->eventId == eventId) event->get = true;
}

bool EventManager2::readAnswer(int opCode, const pugi::xml_node& body) {
  // After a failure the old events stay, and prices and bonuses go on by them. The answers to a
  // claim and to a coupon check have nothing to be read here.
  if (m_result != 0) return false;
  if (opCode == LIST) parseEventList(body);
  return true;
}

int EventManager2::getBonus(int eventType) const {
  // Goes by getEventInfo and not by checkEvent, so an event that is over doesn't hide the bonus of
  // a later one of its kind.
  const EventInfo2* event = getEventInfo(eventType);
  return event ? event->discountRatio : 0;
}

int EventManager2::getCookingBonusExp(int floor) const {
  return getBonus(floor == 0 ? EVENT_COOKING_EXP : EVENT_CAFE_COOKING_EXP);
}

void EventManager2::parseEventList(const pugi::xml_node& parent) {
  m_events.clear();
  for (const pugi::xml_node& node : parent.child("eventList").children("eventInfo")) {
    // A missing attribute reads as 0, and with the next function as an empty text, so an
    // incomplete event is still added.
    const auto number = [&node](const char* name) { return node.attribute(name).as_int(); };
    const auto text = [&node](const char* name) { return std::string(node.attribute(name).value()); };
    auto* event = engine::make<EventInfo2>();
    event->eventId = number("eventId");
    event->title = text("title");
    event->title2 = text("title2");
    event->subtitle = text("subtitle");
    event->subtitle2 = text("subtitle2");
    event->eventType = number("eventType");
    event->subType = number("subType");
    event->browserType = number("browserType");
    event->browserType2 = number("browserType2");
    event->receiveType = number("receiveType");
    event->readReward(node);
    event->url = node.child("url").text().get();
    event->url2 = node.child("url2").text().get();
    event->icon = text("icon");
    event->theme = number("theme");
    event->dy = number("dy");
    event->ratio = number("ratio");
    event->get = number("get") != 0;
    // Read with 64 bits, as a large time wouldn't fit into an int. A double holds whole numbers up
    // to 2^53 exactly.
    event->startTime = static_cast<double>(node.attribute("startTime").as_llong());
    event->endTime = static_cast<double>(node.attribute("endTime").as_llong());
    event->discountRatio = number("discountRatio");
    event->level = number("level");
    // If the attribute is missing, isForPlayer asks for the level alone.
    event->upgrade = node.attribute("upgrade").as_int(rules::FOR_EVERYBODY);
    m_events.emplace_back(event);
  }
}
