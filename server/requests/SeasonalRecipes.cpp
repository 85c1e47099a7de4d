/*
 * Sells seasonal recipes, switches them on and off and rewards their mastery once. A recipe is a
 * place within a set; each set has one record in "eventFoodList", where each recipe has numbered
 * flags for bought, switched on and rewarded. SeasonalRecipe checks the two numbers and reads and
 * writes these flags, and the two handlers and rewardMastery work through it.
 */
#include "server/requests/SeasonalRecipes.h"

#include <string>

#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/requests/Offers.h"
#include "server/requests/Presents.h"

namespace server {
namespace {

class SeasonalRecipe {
 public:
  explicit SeasonalRecipe(Exchange& exchange)
      : SeasonalRecipe(exchange.player, exchange.fields.amount("type"), exchange.fields.amount("foodId")) {}
  SeasonalRecipe(Player& player, std::int64_t ofSet, std::int64_t inSet)
      : set(ofSet),
        place(inSet),
        m_player(player),
        m_sets(player, "eventFoodList", "eventFoodList", "eventFood") {
    // Checked in the constructor, so later code can use both numbers as indexes, as
    // buySeasonalRecipe does with the months.
    if (set >= rules::SEASONAL_SETS) refuseDamaged("type");
    if (place >= rules::RECIPES_OF_SET) refuseDamaged("foodId");
  }

  rules::SeasonalRecipe sold() const { return {static_cast<int>(set), static_cast<int>(place)}; }
  bool isBought() { return has("recipeBuy"); }
  // Not const, because looking up a set's record adds it when it is missing. The player gets the
  // record only through keep.
  bool has(const char* value) { return valueOf(record(), name(value).c_str()) == 1; }
  void keep(const char* value, std::int64_t number) {
    setValue(record(), name(value).c_str(), number);
    m_sets.keep(m_player);
  }

  const std::int64_t set;
  const std::int64_t place;

 private:
  pugi::xml_node record() { return m_sets.findOrAdd({{"type", set}}); }
  // Places count from 0, the stored names from 1: place 0 has "recipeBuy1".
  std::string name(const char* value) const { return value + std::to_string(place + 1); }

  Player& m_player;
  Records m_sets;
};

void buySeasonalRecipe(Exchange& exchange) {
  SeasonalRecipe recipe(exchange);
  Player& player = exchange.player;
  const rules::SeasonalRecipe sold = recipe.sold();
  // Refuses a recipe that is bought already, out of its month or above the player's level. All of
  // this comes before the payment.
  if (recipe.isBought() || !wasMonth(rules::SEASONAL_MONTHS[sold.set], exchange.game) ||
      player.number("level") < rules::levelFor(sold)) {
    throw Refusal{NOT_POSSIBLE, {"지금 구매할 수 없는 레시피입니다.", "This recipe can't be bought now."}};
  }
  player.pay(rules::priceOf(sold));
  recipe.keep("recipeBuy", 1);
  // A bought recipe is on at once; switching it off is a request of its own.
  recipe.keep("recipeOn", 1);
}

void switchSeasonalRecipe(Exchange& exchange) {
  SeasonalRecipe recipe(exchange);
  if (!recipe.isBought())
    throw Refusal{NOT_POSSIBLE, {"구매하지 않은 레시피입니다.", "You don't own this recipe."}};
  // Anything but 1 is stored as 0, so the flag has no third state.
  recipe.keep("recipeOn", exchange.fields.number("foodOn") == 1 ? 1 : 0);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {6041, Proof::Signed, "buy a seasonal recipe", "", "", "", buySeasonalRecipe},
    {6047, Proof::Signed, "switch a seasonal recipe", "", "", "", switchSeasonalRecipe},
};

}  // namespace

void rewardMastery(Exchange& exchange, rules::SeasonalRecipe mastered) {
  Player& player = exchange.player;
  SeasonalRecipe recipe(player, mastered.set, mastered.place);
  // "item" is the flag for the reward given. With it a second call does nothing, and mastery of a
  // recipe that wasn't bought gives nothing.
  if (!recipe.isBought() || recipe.has("item")) return;
  recipe.keep("item", 1);
  const rules::MasteryReward reward = rules::rewardFor(mastered);
  // A reward is either diamonds or decoration; with diamonds the rest is skipped.
  if (reward.diamonds > 0) return present(player, exchange.game, {rules::DIAMOND, reward.diamonds});
  constexpr int room = 10;  // the first of its kinds
  // The category counts on from kind 10, so category 2 is kind 12.
  const auto kind = static_cast<ShopKind>(room + reward.category);
  presentDecoration(player, exchange.game, kind, reward.item);
  // A negative number means no second item; 0 is a real id.
  if (reward.secondItem >= 0) presentDecoration(player, exchange.game, kind, reward.secondItem);
}

const Feature features::seasonalRecipes = {
    .rows = ROWS,
    .elements = "eventFoodList",
};

}  // namespace server
