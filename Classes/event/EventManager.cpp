/*
 * Asks the server for the list of event rewards, sends the claims and rebuilds the list from an
 * answer that succeeded. The list is asked for plainly while a claim is signed, and readAnswer
 * tells the answers apart by their operation code.
 */
#include "event/EventManager.h"

#include <pugixml.hpp>

#include "Kelpmoor.h"
#include "common/Option.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "user/UserManager.h"

namespace {

constexpr int CLAIM = 1021;
constexpr int LIST = 1022;

}  // namespace

bool EventInfo::hasLevel() const {
  if (levelType == RESTAURANT_LEVEL) return player().level >= level;
  // A level type that is neither of the two sets no condition, so the event is open to the player.
  return levelType != SOCIAL_LEVEL || player().socialLevel >= level;
}

Request* EventManager::getEventList() {
  return sendPlain(LIST, RequestFields(2).user().add("level", player().level), m_kelpmoor->option->server);
}

Request* EventManager::getEventReward(const EventInfo* event) {
  constexpr int stored = 3;
  // Decides only whether claimFields adds the storage, which it does for a decoration.
  const bool isClaimed = event->receiveType == EventInfo::REWARD || event->receiveType == stored;
  return sendSigned(CLAIM, event->claimFields(event->eventId, isClaimed));
}

void EventManager::claimed(int eventId) {
  // Looks by id because the caller may hold an event from an earlier list. If the id is gone,
  // nothing happens.
  for (const auto& event : events)
    if (event->eventId == eventId) event->claimed = true;
}

bool EventManager::readAnswer(int opCode, const pugi::xml_node& body) {
  // A failed answer leaves the old list as it was.
  if (m_result != 0) return false;
  if (opCode == LIST) parseEventList(body);
  return true;
}

void EventManager::parseEventList(const pugi::xml_node& body) {
  // An answer without an eventList leaves the list empty, since the loop then finds no nodes.
  events.clear();
  for (const pugi::xml_node& node : body.child("eventList").children("eventInfo")) {
    const auto& event = events.emplace_back(engine::make<EventInfo>());
    xml::readAttribute(node, "eventId", event->eventId);
    xml::readAttribute(node, "title", event->title);
    xml::readAttribute(node, "title2", event->title2);
    xml::readAttribute(node, "eventType", event->eventType);
    xml::readAttribute(node, "receiveType", event->receiveType);
    event->readReward(node);
    xml::readAttribute(node, "levelType", event->levelType);
    xml::readAttribute(node, "level", event->level);
    xml::readAttribute(node, "startTime", event->startTime);
    xml::readAttribute(node, "endTime", event->endTime);
  }
}
