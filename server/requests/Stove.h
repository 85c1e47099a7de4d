#pragma once

#include <cstdint>
#include <iterator>
#include <pugixml.hpp>
#include <string>
#include <vector>

#include "Classes/rules/Upgrades.h"
#include "server/Records.h"
#include "server/Row.h"

namespace server {

[[noreturn]] void refuseUnfinished();

// Whoever cooks one dish after the other: an oven, the food truck.
//
// The game reckons the same times on its own, from the moment at which it sent the request. Dishes in a row
// share what is granted for that: each begins when the one before was to end, however early it was carried
// away.
class Stove {
 public:
  static constexpr std::int64_t DONE = 0;
  static constexpr std::int64_t COOKING = 1;

  std::int64_t count() const { return std::ssize(m_queue); }
  // When a dish is ready that is put in now, as the game says. Refuses what can't be that early; nor does
  // anybody wait for long who says something later.
  std::int64_t nextEnd(std::int64_t sec) const;
  // The one in the request's slot; refuses when it is another dish.
  pugi::xml_node requested() const;
  pugi::xml_node first() const;

  // Its time is up, and nobody has said so yet.
  bool isDue(pugi::xml_node cooking) const;
  // The same when the word that it is ready must have been lost on the way.
  bool isLongDue(pugi::xml_node cooking) const;
  // What there still is to do, in seconds without a boost.
  std::int64_t workLeft(pugi::xml_node cooking) const;
  void finish(pugi::xml_node cooking);
  // What waits behind it begins earlier.
  void finishEarly(pugi::xml_node cooking);
  // It leaves, and what waits behind it moves up.
  void remove(pugi::xml_node cooking);

 protected:
  // All of the cookings are its own, or those of one chef. `clock` is the player's value for when the last
  // dish was to end that has left.
  Stove(Exchange& exchange, Records cookings, std::int64_t boostEnd, std::string clock);
  Stove(Exchange& exchange, Records cookings, std::int64_t boostEnd, std::string clock, std::int64_t chef);

  // With the dish that the request names.
  void add(pugi::xml_node cooking, std::int64_t endTime, std::int64_t price, std::int64_t portions);
  void keep() const { m_cookings.keep(m_exchange.player); }

  Exchange& m_exchange;
  Records m_cookings;

 private:
  void moveUp(pugi::xml_node ended);
  // Since when nothing cooks that is ready or has left.
  std::int64_t freeSince() const;

  std::string m_clock;
  std::int64_t m_now;
  std::int64_t m_boostEnd;
  std::vector<pugi::xml_node> m_queue;  // by slot
};

// Named by its chef in the request.
class Oven : public Stove {
 public:
  Oven(Exchange& exchange, int floor);
  Oven(Exchange& exchange, int floor, std::int64_t chef);

  // `sec` is the work, which the recipe's next level doesn't change.
  void add(std::int64_t sec, std::int64_t endTime, std::int64_t price, std::int64_t portions);
  // A finished dish is carried away, to wherever the request puts it. Answers the experience for it.
  std::int64_t serve(pugi::xml_node cooking);

 private:
  int m_floor;
  std::int64_t m_chef;
};

// The dish is thrown away. Gold comes back only for what isn't ready; the game may have asked when it still
// was cooking.
void refund(Exchange& exchange, pugi::xml_node cooking);

// When the boost ends that somebody with levels has, or has had.
std::int64_t boostEndOf(const Player& player, int floor, rules::UpgradeCategory category, std::int64_t item);

}  // namespace server
