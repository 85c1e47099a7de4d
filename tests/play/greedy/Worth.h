#pragma once

#include <array>
#include <map>
#include <pugixml.hpp>
#include <string>

#include "server/Game.h"
#include "server/Things.h"

// What everything is worth that a player has, in gold: balances, experience, grades, things, levels, and what
// waits to be had. Whatever can be bought is worth less than it costs, and what only takes time costs what
// the game asks for not having to wait. So no honest purchase makes anybody richer.
class Worth {
 public:
  explicit Worth(const std::string& assets);

  double of(const server::Game& game, const server::Player& player, std::int64_t now);

 private:
  double ofThing(const server::Game& game, const server::Thing& thing);
  double ofPortion(std::int64_t floor, std::int64_t book, std::int64_t id) const;
  double ofStalls(const server::Player& player, std::int64_t now) const;

  std::map<std::array<std::int64_t, 3>, double> m_dishes;  // floor, book, recipe
  pugi::xml_document m_truckDishes, m_standDishes;
  std::map<server::Thing, double> m_things;
};
