#pragma once

#include <string>

#include "engine/base/Object.h"

// What an event gives (`rewardType`); 7 gives nothing.
enum EventRewardType {
  EVENT_CASH = 0,
  EVENT_GOLD = 1,
  EVENT_EXP = 2,
  EVENT_SOCIAL_EXP = 3,
  EVENT_TICKETS = 4,
  EVENT_ITEM = 5,
  EVENT_COUPONS = 6,
  EVENT_DIAMONDS = 8,
  EVENT_SCROLLS = 9,
  EVENT_POTIONS = 10,
  EVENT_BOOKS = 11,
};

// The reward part of an event.
class EventReward : public engine::Object {
 public:
  int rewardType = 0;
  int reward = 0;  // how much of it
  // For an item: its kind as rewards name it, and how many at which grade.
  int decoId = -1;
  int itemId = 0;
  int itemGrade = 0;
  int itemCnt = 0;

  // "3 Diamonds"; empty for nothing, and for an item that the catalogue doesn't have.
  std::string getName() const;
};
