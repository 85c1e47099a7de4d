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
  // 0: there is nothing to claim; 1: the game puts the claimed reward into the player's record.
  int receiveType = 0;
  // Who may claim it: 0 asks for the restaurant's level, 1 for the social one.
  int levelType = 0;
  int level = 1;
  std::int64_t startTime = 0, endTime = 0;  // seconds of the server's clock
  bool claimed = false;
};
