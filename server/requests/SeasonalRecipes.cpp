#include <iterator>
#include <string>

#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"

namespace server {
namespace {

constexpr int MONTHS[] = {10, 2, 9, 12, 1, 11, 3, 4, 5, 6, 7, 8};
constexpr std::int64_t RECIPES_OF_SET = 5;
constexpr std::int64_t SETS_FOR_CASH = 5;  // the first ones; the others cost gold

class SeasonalRecipe {
 public:
  explicit SeasonalRecipe(Exchange& exchange)
      : set(exchange.fields.amount("type")),
        place(exchange.fields.amount("foodId")),
        m_player(exchange.player),
        m_sets(exchange.player, "eventFoodList", "eventFoodList", "eventFood") {
    if (set >= std::ssize(MONTHS)) refuseDamaged("type");
    if (place >= RECIPES_OF_SET) refuseDamaged("foodId");
  }

  bool isBought() { return valueOf(record(), name("recipeBuy").c_str()) == 1; }
  void keep(const char* value, std::int64_t number) {
    setValue(record(), name(value).c_str(), number);
    m_sets.keep(m_player);
  }

  const std::int64_t set;
  const std::int64_t place;

 private:
  pugi::xml_node record() { return m_sets.findOrAdd({{"type", set}}); }
  std::string name(const char* value) const { return value + std::to_string(place + 1); }

  Player& m_player;
  Records m_sets;
};

void buySeasonalRecipe(Exchange& exchange) {
  SeasonalRecipe recipe(exchange);
  Player& player = exchange.player;
  if (recipe.isBought() || player.number("month") != MONTHS[recipe.set] ||
      player.number("level") < 10 * (recipe.place + 1)) {
    throw Refusal{NOT_POSSIBLE, {"지금 구매할 수 없는 레시피입니다.", "This recipe can't be bought now."}};
  }
  const bool forCash = recipe.set < SETS_FOR_CASH;
  player.pay(forCash ? "cash" : "gold", (recipe.place + 1) * (forCash ? 100 : 1'000'000));
  recipe.keep("recipeBuy", 1);
  recipe.keep("recipeOn", 1);
}

void switchSeasonalRecipe(Exchange& exchange) {
  SeasonalRecipe recipe(exchange);
  if (!recipe.isBought())
    throw Refusal{NOT_POSSIBLE, {"구매하지 않은 레시피입니다.", "You don't own this recipe."}};
  recipe.keep("recipeOn", exchange.fields.number("foodOn") == 1 ? 1 : 0);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {6041, Proof::Signed, "buy a seasonal recipe", "", "", "", buySeasonalRecipe},
    {6047, Proof::Signed, "switch a seasonal recipe", "", "", "", switchSeasonalRecipe},
};

}  // namespace

const Feature features::seasonalRecipes = {
    .rows = ROWS,
    .values = "themeOffset month startTime endTime",
    .elements = "eventFoodList",
};

}  // namespace server
