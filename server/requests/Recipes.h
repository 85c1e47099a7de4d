#pragma once

#include <cstdint>
#include <pugixml.hpp>

#include "server/Row.h"
#include "server/Things.h"

namespace server {

// A recipe as the game's data files have it, at the level to which the player has raised it.
struct Recipe {
  std::int64_t cost = 0;   // of one portion
  std::int64_t price = 0;  // for one, without side dishes
  std::int64_t sec = 0;
  std::int64_t portions = 0;  // of one cooking
  int chefLevel = 0;
  int pieces = 0;  // of the chef's line that open it
  int place = 0;   // in the chef's cook book
  int level = 0;   // bought, or what its cooking time is worth
  int stars = 0;
  Things ingredients;  // that one cooking takes out of the cafe's pantry
};

// Refuses for one that isn't there.
Recipe recipeOf(const Exchange& exchange, int floor, std::int64_t category, std::int64_t id);

// What one cooking can give at most, whatever the recipe's level and the kitchen's pet are.
int mostPortionsOf(const Exchange& exchange, int floor, std::int64_t category, std::int64_t id);

// Whether the player can change a recipe to that level: the one above or below the present.
bool isNextLevel(const Exchange& exchange, int floor, const Recipe& recipe, std::int64_t level);

// Refuses for one that the chef can't cook yet, and for a chef who isn't there.
void checkRecipe(const Exchange& exchange, int floor, std::int64_t chef, std::int64_t category,
                 std::int64_t id);

// What a floor's chefs have learned, and all that can be cooked there.
std::int64_t learnedRecipes(const Player& player, int floor);
std::int64_t openRecipes(const Player& player, int floor);

// What a portion is sold for, with what lies on its plate.
std::int64_t priceOfPortion(const Exchange& exchange, const Thing& dish);

// Somebody takes portions along that are on the tables or in the storage. Answers what they pay.
std::int64_t sellOrder(Exchange& exchange, const Thing& dish, std::int64_t portions);

}  // namespace server
