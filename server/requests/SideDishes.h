#pragma once

#include <cstdint>
#include <pugixml.hpp>
#include <string>

#include "server/Row.h"

namespace server {

// The side dishes that decorate a plate, as the game's data file lists them.
class SideDishes {
 public:
  explicit SideDishes(const Game& game);

  // Refuses for one that isn't there.
  int gradeOf(const Thing& dish) const;
  // Players may still have what was withdrawn. It is worth nothing.
  bool has(const Thing& dish) const { return !!find(dish); }
  // Whether a draw can bring it: the plain ones at the head of each list, and what they become.
  bool isPrize(const Thing& dish, int grade) const;
  // What all of its grades become in the end.
  Thing bestOf(const Thing& dish) const;

 private:
  pugi::xml_node find(const Thing& dish) const;
  pugi::xml_node entryOf(const Thing& dish) const;

  const pugi::xml_document& m_file;
};

// Gives the player the side dishes that the request has put into the storage: so many at most, up to a grade.
// Answers how many there are.
std::int64_t drawSideDishes(Exchange& exchange, std::int64_t most, int grade);

// What the side dishes of a plate's text add to the price of a portion.
int priceOfPlate(const Game& game, const std::string& plate);

}  // namespace server
