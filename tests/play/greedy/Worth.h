#pragma once

#include <map>
#include <utility>

#include "server/Game.h"
#include "server/Things.h"

// What everything is worth that a player has, in gold: balances, experience, grades, things, levels, and what
// waits to be had. Whatever can be bought is worth less than it costs, and what only takes time costs what
// the game asks for not having to wait. So no honest purchase makes anybody richer.
class Worth {
 public:
  explicit Worth(const std::string& assets);

  double of(const server::Game& game, const server::Player& player);

 private:
  double ofThing(const server::Game& game, const server::Thing& thing);
  double ofPortion(std::int64_t floor, std::int64_t book, std::int64_t id) const;
  double ofLevel(const std::string& file, const char* steps, std::int64_t level);

  std::string m_assets;
  std::map<std::array<std::int64_t, 3>, double> m_dishes;  // floor, book, recipe
  std::map<server::Thing, double> m_things;
};
