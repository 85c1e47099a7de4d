#pragma once

#include <vector>

#include "event/EventInfo.h"
#include "network/QtHttpClient.h"

// The event rewards in the mailbox. (EventManager2 has the events that run for everybody.)
class EventManager : public QtHttpClient {
 public:
  // As the last answer listed them. The mailbox takes out what was claimed.
  std::vector<engine::Ref<EventInfo>> events;

  Request* getEventList();
  // Claims it. An item has to be in the player's storage by then, because that is sent along.
  Request* getEventReward(const EventInfo* event);
  // It is the player's. The list may have come anew since they asked for it.
  void claimed(int eventId);

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;

 private:
  void parseEventList(const pugi::xml_node& body);
};
