#pragma once

#include <cstdint>
#include <string>

#include "event/EventReward.h"

// A reward in the mailbox that an event brought.
class EventInfo : public EventReward {
 public:
  int eventId = 0;
  std::string title, title2;  // Korean, English
  int eventType = 0;          // above 0: it runs out, and shows how long it lasts
  // Another kind of claim is told to the server, which sees to the rest.
  enum ReceiveType { NOTHING_TO_CLAIM = 0, REWARD = 1 };
  int receiveType = NOTHING_TO_CLAIM;
  // Who may claim it. Another type asks for no level.
  enum LevelType { RESTAURANT_LEVEL = 0, SOCIAL_LEVEL = 1 };
  int levelType = RESTAURANT_LEVEL;
  int level = 1;
  bool hasLevel() const;
  std::int64_t startTime = 0, endTime = 0;  // seconds of the server's clock
  bool claimed = false;
};
