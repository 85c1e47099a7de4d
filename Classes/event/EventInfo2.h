#pragma once

#include <string>

#include "event/EventReward.h"

// What an event is about (`eventType`).
inline constexpr int EVENT_DECO_DISCOUNT = 3;
inline constexpr int EVENT_GIFT_CARD_2X = 4;
inline constexpr int EVENT_BOOSTER_SALE = 5;
inline constexpr int EVENT_COOK_BOOK_SALE = 6;  // cooking from one cook book (`subType`) costs less
inline constexpr int EVENT_TAKEOUT = 7;         // its guests pay more
inline constexpr int EVENT_CAFE_TAKEOUT = 8;
inline constexpr int EVENT_COOKING_SALE = 9;  // from all of the first floor
inline constexpr int EVENT_CAFE_COOKING_SALE = 10;
inline constexpr int EVENT_TRUCK_COOKING_SALE = 11;
inline constexpr int EVENT_CLEANING = 12;  // treasures bring more gold
inline constexpr int EVENT_CAFE_CLEANING = 13;
inline constexpr int EVENT_COOKING_EXP = 16;  // a served dish gives more experience
inline constexpr int EVENT_CAFE_COOKING_EXP = 17;

// One timed event of the server. Texts and links come in Korean and (with a 2) in English.
class EventInfo2 : public EventReward {
 public:
  int eventId = 0;
  std::string title, title2;
  std::string subtitle, subtitle2;
  int eventType = 0;
  int subType = 0;
  int browserType = 0, browserType2 = 0;
  int receiveType = 0;  // 1: the reward is claimed with a button
  std::string url, url2;
  std::string icon;
  int theme = 0;
  int dy = 0, ratio = 0;
  bool get = false;  // the player has claimed it
  double startTime = 0, endTime = 0;
  int discountRatio = 0;  // the percentage that the event grants

  bool isRunning(double now) const { return startTime <= now && now <= endTime; }
};
