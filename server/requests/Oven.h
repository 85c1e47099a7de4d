#pragma once

#include <cstdint>
#include <iterator>
#include <pugixml.hpp>
#include <string>
#include <vector>

#include "server/Records.h"
#include "server/Row.h"

namespace server {

[[noreturn]] void refuseUnfinished();

// What cooks in an oven, one dish after the other. The request names the oven by its chef.
//
// The game reckons the same times on its own, from the moment at which it sent the request.
class Oven {
 public:
  static constexpr std::int64_t DONE = 0;
  static constexpr std::int64_t COOKING = 1;

  Oven(Exchange& exchange, int floor);
  Oven(Exchange& exchange, int floor, std::int64_t chef);

  std::int64_t count() const { return std::ssize(m_queue); }
  // When a dish that is put in now is ready, at the earliest.
  std::int64_t nextEnd(std::int64_t sec) const;
  void add(std::int64_t endTime, std::int64_t price, std::int64_t portions);
  // The one in the request's slot; refuses when it is another dish.
  pugi::xml_node requested() const;
  pugi::xml_node first() const;

  // Its time is up, and nobody has said so yet.
  bool isDue(pugi::xml_node cooking) const;
  // What the chef has still to do, in seconds without a boost.
  std::int64_t workLeft(pugi::xml_node cooking) const;
  void finish(pugi::xml_node cooking);
  // What waits behind it begins earlier.
  void finishEarly(pugi::xml_node cooking);
  // It leaves the oven, and what waits behind it moves up.
  void remove(pugi::xml_node cooking);
  // A finished dish is carried away, to wherever the request puts it. Answers the experience for it.
  std::int64_t serve(pugi::xml_node cooking);

 private:
  void moveUp(pugi::xml_node ended);
  void keep() const { m_cookings.keep(m_exchange.player); }

  Exchange& m_exchange;
  int m_floor;
  std::int64_t m_chef;
  std::int64_t m_now;
  std::int64_t m_boostEnd;
  Records m_cookings;
  std::vector<pugi::xml_node> m_queue;  // by slot
};

}  // namespace server
