#pragma once

#include <functional>
#include <vector>

#include "engine/base/Object.h"

class Popup;

// What the game tells by itself, the most important first.
enum class Notice {
  TUTORIAL,
  SEASON_OPENS,
  CAFE_TUTORIAL,
  LEGEND_RECIPE,
  LEVEL_UP,
  SOCIAL_LEVEL_UP,
  VIP_LEVEL,
  SEASONAL_REWARD,
  FOOD_LEVEL_UP,
  MASTER_RECIPE,
  CALENDAR,
  AFTER_FURNISHING,  // what the player ended it for
};

// Notices wait here for a quiet moment, in which no popup is open and nothing is celebrated. Then they come
// one a frame.
class Notices : public engine::Object {
 public:
  // `show` opens it. It waits until that floor is shown, and for so many quiet frames more.
  struct When {
    int floor = ANY_FLOOR;
    int delay = 0;
  };
  static constexpr int ANY_FLOOR = -1;
  void add(Notice what, std::function<void()> show, When when = {ANY_FLOOR, 0});
  bool has(Notice what) const;
  void clear() { m_waiting.clear(); }
  // Each frame of the restaurant.
  void process(int shownFloor);
  // One opens as soon as there is a quiet moment, and no screen is open that the player has to close first.
  bool isNext() const;
  // The player reads one.
  bool isRead() const;

 private:
  struct Entry {
    Notice what;
    std::function<void()> show;
    When when;
  };
  std::vector<Entry> m_waiting;  // by importance, then by their coming
  engine::Weak<Popup> m_shown;   // what the last one opened
};
