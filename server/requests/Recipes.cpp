/*
 * Joins the recipe data files with the player's own progress to tell what a recipe takes, yields
 * and sells for, and which recipes are open. findRecipe does the joining; recipeOf refuses when it
 * finds none, while priceOfPortion then answers 0. What is open follows from the ovens, the chefs'
 * training, recipe pieces, stars and bought seasonal recipes, the last four of which are partly
 * bound to floor 0. The player isn't changed here; only sellOrder takes something, from the
 * exchange's things.
 */
#include "server/requests/Recipes.h"

#include <algorithm>
#include <optional>
#include <string>

#include "Classes/rules/Cooking.h"
#include "Classes/rules/Pets.h"
#include "Classes/rules/Recipes.h"
#include "Classes/rules/Sales.h"
#include "Classes/rules/SeasonalRecipes.h"
#include "server/Catalogue.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/requests/Floor.h"
#include "server/requests/Premises.h"
#include "server/requests/SideDishes.h"

namespace server {
namespace {

Records progressOf(const Player& player, int floor) {
  return Records(player, onFloor(floor, "foodBaseInfo"), "foodInfo", "food");
}

int starsOf(pugi::xml_node progress) {
  return rules::starsOf(valueOf(progress, "cookingCnt"));
}

// Counts only recipes of this book for which isLearned holds, so stars on its other recipes don't
// help to open the master recipe.
int starsBeforeMasterRecipe(const Player& player, int floor, std::int64_t book) {
  const Records progress = progressOf(player, floor);
  int stars = 0;
  for (const pugi::xml_node recipe : progress.all())
    if (valueOf(recipe, "chefId") == book && rules::isLearned(valueOf(recipe, "foodId")))
      stars += starsOf(recipe);
  return stars;
}

bool isBought(const Player& player, std::int64_t set, std::int64_t place) {
  const Records sets(player, "eventFoodList", "eventFoodList", "eventFood");
  // Places count from 0 and the record's fields from 1, so place 0 reads recipeBuy1.
  return valueOf(sets.find({{"type", set}}), ("recipeBuy" + std::to_string(place + 1)).c_str()) == 1;
}

constexpr const char* LEVELS = "info/cook/food_upgrade_info.xml";

// A level that the file doesn't have gives an empty node, which callers can test or read
// attributes from without harm.
pugi::xml_node levelIn(const pugi::xml_document& file, int floor, std::int64_t level) {
  return file.document_element()
      .child(floor == 0 ? "foodUpgradeInfo" : "foodUpgradeInfo2")
      .find_child_by_attribute("level", std::to_string(level).c_str());
}

const pugi::xml_document& loadRecipes(const Exchange& exchange, int floor) {
  return dataFile(exchange.game.settings(),
                  floor == 0 ? "info/cook/food_info.xml" : "info/cook/food_info2.xml");
}

// None for one that was withdrawn. Dishes of it may still be there, and nobody pays for them.
std::optional<Recipe> findRecipe(const Exchange& exchange, int floor, std::int64_t category,
                                 std::int64_t id) {
  const pugi::xml_document& recipes = loadRecipes(exchange, floor);
  const pugi::xml_node found = recipes.child("foodInfo").find_child([&](pugi::xml_node food) {
    return food.attribute("category").as_llong() == category && food.attribute("foodId").as_llong() == id;
  });
  if (!found) return std::nullopt;
  const Records all = progressOf(exchange.player, floor);
  const pugi::xml_node progress = all.find({{"chefId", category}, {"foodId", id}});
  Recipe recipe{.cost = found.attribute("gold").as_llong(),
                .price = found.attribute("price").as_llong(),
                .sec = found.attribute("sec").as_llong(),
                .portions = found.attribute("quantity").as_llong(),
                .chefLevel = found.attribute("level").as_int(),
                .pieces = found.attribute("coupon").as_int(),
                .place = found.attribute("idx").as_int(),
                .stars = starsOf(progress),
                .ingredients = {}};
  for (const pugi::xml_node one : found.children("ingredient"))
    recipe.ingredients[{Thing::INGREDIENT,
                        {one.attribute("ca").as_llong(), one.attribute("food").as_llong()}}] =
        one.attribute("cnt").as_llong();
  recipe.level = static_cast<int>(valueOf(progress, "foodLevel"));
  const pugi::xml_document& file = dataFile(exchange.game.settings(), LEVELS);
  // A bought level replaces the time and the portions that the recipe has by itself.
  if (const pugi::xml_node row = levelIn(file, floor, recipe.level)) {
    recipe.sec = row.attribute("sec").as_llong();
    recipe.portions = row.attribute("quantity").as_llong();
  } else {
    // Without a bought level the recipe keeps its own time and gets the last listed level that
    // takes no longer. With levels of 60, 180 and 600 seconds in that order, a recipe of 300
    // seconds counts as the second. Level 1 is only looked up to reach its parent, which holds all
    // levels.
    for (const pugi::xml_node level : levelIn(file, floor, 1).parent())
      if (level.attribute("sec").as_llong() <= recipe.sec) recipe.level = level.attribute("level").as_int();
  }
  return recipe;
}

}  // namespace

Recipe recipeOf(const Exchange& exchange, int floor, std::int64_t category, std::int64_t id) {
  const std::optional<Recipe> found = findRecipe(exchange, floor, category, id);
  if (!found) refuseDamaged("foodId");
  return *found;
}

int mostPortionsOf(const Exchange& exchange, int floor, std::int64_t category, std::int64_t id) {
  // Starts from the recipe's present portions, since they needn't be among those of the levels.
  std::int64_t most = recipeOf(exchange, floor, category, id).portions;
  const pugi::xml_document& file = dataFile(exchange.game.settings(), LEVELS);
  for (const pugi::xml_node level : levelIn(file, floor, 1).parent())
    most = std::max<std::int64_t>(most, level.attribute("quantity").as_llong());
  // Only floor 0 has the pet's bonus, and the highest pet level is taken so that the result is a
  // limit for any pet.
  const int bonus = floor == 0 ? rules::portionsOfCat(rules::HIGHEST_PET_LEVEL) : 0;
  return rules::portionsOf(static_cast<int>(most), bonus);
}

// A recipe that was never changed may take a time that no level has.
bool isNextLevel(const Exchange& exchange, int floor, const Recipe& recipe, std::int64_t level) {
  const pugi::xml_document& file = dataFile(exchange.game.settings(), LEVELS);
  const pugi::xml_node wanted = levelIn(file, floor, level);
  // Compares times, not level numbers. With levels of 60, 180 and 600 seconds, a recipe of 300 can
  // go to 180 or 600, but not to 60, as 180 lies between. The same time is no change and gives
  // false.
  const auto [shorter, longer] = std::minmax<std::int64_t>({recipe.sec, wanted.attribute("sec").as_llong()});
  // An unknown level reads as 0 seconds above, so it has to be ruled out here.
  return wanted && shorter != longer && std::ranges::none_of(wanted.parent(), [&](pugi::xml_node between) {
           const std::int64_t sec = between.attribute("sec").as_llong();
           return shorter < sec && sec < longer;
         });
}

void checkRecipe(const Exchange& exchange, int floor, std::int64_t chef, std::int64_t category,
                 std::int64_t id) {
  const Player& player = exchange.player;
  const Premises premises(player, floor);
  const bool isSeasonal = floor == 0 && category >= rules::FIRST_SEASONAL_BOOK;
  // Chefs go by the number of their oven, so without that oven nothing can be cooked.
  bool isOpen = premises.hasItem("ov", chef);
  if (isSeasonal) {
    // A seasonal book's distance from the first one is the number of its set. Whose oven it is
    // doesn't matter, unlike below, where a chef cooks only from the book with the same number.
    isOpen = isOpen && isBought(player, category - rules::FIRST_SEASONAL_BOOK, id);
  } else {
    const Recipe recipe = recipeOf(exchange, floor, category, id);
    const bool isKitchen = floor == 0;
    // On other floors the pieces and the master recipe are left out, so training alone decides
    // there. Pieces are stored from 1 on: chef 0 has coupon1.
    const rules::RecipeLocks locks =
        rules::locksOf({.level = recipe.chefLevel,
                        .pieces = isKitchen ? recipe.pieces : 0,
                        .isMasterRecipe = isKitchen && id == rules::MASTER_RECIPE},
                       {.trainings = static_cast<int>(premises.level(rules::UPGRADE_CHEFS[floor], chef)),
                        .pieces = static_cast<int>(player.number("coupon" + std::to_string(chef + 1))),
                        .stars = starsBeforeMasterRecipe(player, floor, category)});
    isOpen = isOpen && chef == category && !locks;
  }
  if (!isOpen) {
    throw Refusal{NOT_POSSIBLE, {"아직 만들 수 없는 요리입니다.", "Your restaurant can't cook this yet."}};
  }
}

std::int64_t learnedRecipes(const Player& player, int floor) {
  const Premises premises(player, floor);
  std::int64_t learned = 0;
  // Each oven adds what its chef's training has opened, so a chef without an oven adds nothing.
  for (const pugi::xml_node oven : premises.items("ov"))
    learned += rules::recipesOfChef(
        static_cast<int>(premises.level(rules::UPGRADE_CHEFS[floor], oven.attribute("i").as_llong())));
  return learned;
}

std::int64_t openRecipes(const Player& player, int floor) {
  std::int64_t open = learnedRecipes(player, floor);
  // Pieces, master recipes and seasonal sets belong to floor 0, so the upper count ends with what
  // was learned.
  if (floor == 1) return open;
  const Premises premises(player, floor);
  for (const pugi::xml_node oven : premises.items("ov")) {
    const std::int64_t chef = oven.attribute("i").as_llong();
    // A chef adds up to two more recipes, one for a complete line of pieces and one for enough
    // stars. The tests have to agree with checkRecipe on what is open.
    if (player.number("coupon" + std::to_string(chef + 1)) >= rules::LEGEND_PIECES) ++open;
    if (starsBeforeMasterRecipe(player, floor, chef) >= rules::STARS_FOR_MASTER_RECIPE) ++open;
  }
  const Records sets(player, "eventFoodList", "eventFoodList", "eventFood");
  // Adding the values counts the bought recipes, as long as a bought one is stored as 1.
  for (const pugi::xml_node set : sets.all())
    for (int recipe = 1; recipe <= 5; ++recipe)
      open += valueOf(set, ("recipeBuy" + std::to_string(recipe)).c_str());
  return open;
}

std::int64_t priceOfPortion(const Exchange& exchange, const Thing& dish) {
  const auto [floor, category, id, _] = dish.id;
  const std::optional<Recipe> recipe = findRecipe(exchange, static_cast<int>(floor), category, id);
  if (!recipe) return 0;
  const Records all = progressOf(exchange.player, static_cast<int>(floor));
  // What lies on the plate is stored with the player's progress in this recipe, so it adds the
  // same to each portion of the dish.
  const std::string plate = all.find({{"chefId", category}, {"foodId", id}}).child_value("foodDecoInfo2");
  return recipe->price + priceOfPlate(exchange.game, plate);
}

std::int64_t sellOrder(Exchange& exchange, const Thing& dish, std::int64_t portions) {
  // The portions are taken even if the recipe was withdrawn, and then bring 0. Otherwise 3
  // portions at 120 with 15 for the plate bring 405.
  exchange.things.take(dish, portions);
  return portions * priceOfPortion(exchange, dish);
}

}  // namespace server
