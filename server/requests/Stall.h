#pragma once

#include <cstdint>

#include "server/requests/Stove.h"

namespace server {

// Whoever sells its dishes from where they were cooked, portion by portion: the food truck, the stand for
// friends.
class Stall : public Stove {
 public:
  struct Kind {
    const char* file;  // of its recipes
    // The player's texts: what it cooks, and how often each recipe was cooked; with the element of each.
    const char* cookings;
    const char* cooking;
    const char* foods;
    const char* food;
    const char* slots;  // the value that counts its further places
  };
  struct Recipe {
    std::int64_t level = 0;    // the stall's, from which it can be cooked
    std::int64_t friends = 0;  // the room for friends that it takes
    std::int64_t cost = 0;     // of one portion
    std::int64_t price = 0;
    std::int64_t sec = 0;
    std::int64_t portions = 0;  // of one cooking, with the bonus
    std::int64_t discount = 0;  // percent, for its stars
  };

  // `bonus`: so many percent more portions.
  Stall(Exchange& exchange, const Kind& kind, std::int64_t boostEnd = 0, int bonus = 0);
  Recipe recipe(std::int64_t id) const;
  Recipe recipeOf(pugi::xml_node cooking) const { return recipe(valueOf(cooking, "foodId")); }

  // --- What the player does, as the request says it. Each refuses what isn't possible.
  // For that much gold, which the caller has checked.
  void cook(const Recipe& recipe, std::int64_t gold);
  void throwAway();
  void finishNow();  // paid
  void finishInTime(pugi::xml_node cooking);
  void buySlot();

 private:
  void countCooking(pugi::xml_node cooking);

  const Kind m_kind;
  const int m_bonus;
};

}  // namespace server
