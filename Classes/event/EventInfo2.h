#pragma once

#include <string>

#include "event/EventReward.h"
#include "rules/Events.h"

using enum rules::EventKind;

// One timed event of the server. Texts and links come in Korean and (with a 2) in English.
class EventInfo2 : public EventReward {
 public:
  int eventId = 0;
  std::string title, title2;
  std::string subtitle, subtitle2;
  int eventType = 0;
  int subType = 0;
  int browserType = 0, browserType2 = 0;
  enum ReceiveType { NOTHING_TO_CLAIM = 0, REWARD = 1 };
  int receiveType = NOTHING_TO_CLAIM;
  std::string url, url2;
  std::string icon;
  int theme = 0;
  int dy = 0, ratio = 0;  // its picture is so much lower, and so many percent smaller
  bool get = false;       // the player has claimed it
  double startTime = 0, endTime = 0;
  int discountRatio = 0;  // the percentage that the event grants
  // Only for players who have reached that level, and have that UpgradeCategory.
  int level = 0;
  int upgrade = rules::FOR_EVERYBODY;
  bool wasClosed = false;  // to the player, when `takeOpened` looked last

  bool isForPlayer() const;
  bool isRunning(double now) const { return startTime <= now && now <= endTime; }
};
