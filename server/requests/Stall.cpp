/*
 * Runs a stall's queue of cookings on top of Stove: starting, throwing away, finishing and opening
 * more slots. The Kind names the texts and the data file, so the same code serves different
 * stalls. Finished cookings are counted by recipe, and that count gives the stars that make later
 * ones cheaper.
 */
#include "server/requests/Stall.h"

#include <algorithm>
#include <string>

#include "Classes/rules/Cooking.h"
#include "Classes/rules/Prices.h"
#include "Classes/rules/Recipes.h"
#include "Classes/rules/Stall.h"
#include "server/Catalogue.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Shown.h"

namespace server {

Stall::Stall(Exchange& exchange, const Kind& kind, std::int64_t boostEnd, int bonus)
    : Stove(exchange, {exchange.player, kind.cookings, kind.cookings, kind.cooking}, boostEnd,
            kind.cookings + std::string(".free")),
      m_kind(kind),
      m_bonus(bonus) {}

// Joins the data file's entry with the player's own record: the number of cookings decides the
// discount, and m_bonus the portions. An id that the file doesn't list is refused.
Stall::Recipe Stall::recipe(std::int64_t id) const {
  const pugi::xml_document& file = dataFile(m_exchange.game.settings(), m_kind.file);
  const pugi::xml_node listed =
      file.child("foodInfo").find_child_by_attribute("food", "foodId", std::to_string(id).c_str());
  if (!listed) refuseDamaged("foodId");
  const auto number = [&listed](const char* name) { return listed.attribute(name).as_llong(); };
  const Records foods(m_exchange.player, m_kind.foods, m_kind.foods, m_kind.food);
  const std::int64_t cookings = valueOf(foods.find({{"foodId", id}}), "cookingCnt");
  return {.level = number("level"),
          .friends = number("friend"),
          .cost = number("gold"),
          .price = number("price"),
          .sec = number("sec"),
          .portions = rules::portionsOf(static_cast<int>(number("quantity")), m_bonus),
          .discount = rules::discountOfStars(rules::starsOf(cookings))};
}

// --- Cooking

void Stall::cook(const Recipe& recipe, std::int64_t gold) {
  const Fields& fields = m_exchange.fields;
  // The player's number counts the slots beyond the first. With 2 of them, three cookings fit, and
  // a fourth is refused as 3 > 2. A new one has to take the place right after the last.
  if (count() > m_exchange.player.number(m_kind.slots) || fields.amount("slotId") != count())
    throw Refusal{NOT_POSSIBLE, {"비어있는 슬롯이 없습니다.", "There is no empty queue."}};
  const std::int64_t end = nextEnd(recipe.sec);
  m_exchange.player.pay("gold", gold);
  add(m_cookings.findOrAdd({{"slotId", count()}}), end, gold, recipe.portions);
}

void Stall::throwAway() {
  const pugi::xml_node cooking = requested();
  // The refund reads the cooking, so it has to come before the removal.
  refund(m_exchange, cooking);
  remove(cooking);
}

void Stall::finishNow() {
  const pugi::xml_node cooking = requested();
  if (valueOf(cooking, "status") != COOKING) refuseUnfinished();
  if (m_exchange.fields.amount("potion") > 0) {
    m_exchange.player.pay("potion", 1);
  } else {
    const Recipe recipe = recipeOf(cooking);
    const std::int64_t cost = rules::costOfCooking(recipe.cost, recipe.portions, recipe.discount);
    // The price falls with time, so the least one is reckoned a minute ahead: 600 seconds left
    // count as 540. It depends on the profit too: 50 portions at 12 that cost 200 make 400. It is
    // at least 1.
    payShown(m_exchange, "cash",
             std::max<std::int64_t>(1, rules::priceToFinishSale(workLeft(cooking) - LATENESS, recipe.sec,
                                                                recipe.portions * recipe.price - cost)));
  }
  // Counted after the price, so that this cooking doesn't raise its own discount, and before
  // finishEarly, while the entry can still be read.
  countCooking(cooking);
  finishEarly(cooking);
}

void Stall::finishInTime(pugi::xml_node cooking) {
  if (!isDue(cooking)) refuseUnfinished();
  countCooking(cooking);
  finish(cooking);
}

// recipe() reads this count for the stars, so both ways of finishing have to pass through here.
void Stall::countCooking(pugi::xml_node cooking) {
  Records foods(m_exchange.player, m_kind.foods, m_kind.foods, m_kind.food);
  pugi::xml_node food = foods.findOrAdd({{"foodId", valueOf(cooking, "foodId")}});
  setValue(food, "cookingCnt", valueOf(food, "cookingCnt") + 1);
  foods.keep(m_exchange.player);
}

void Stall::buySlot() {
  // One less than STALL_SLOTS, because the first slot isn't in the player's number: of five slots,
  // four could be bought.
  if (m_exchange.player.number(m_kind.slots) >= rules::STALL_SLOTS - 1)
    throw Refusal{NOT_POSSIBLE, {"모든 슬롯이 열려 있습니다.", "All slots are open already."}};
  m_exchange.player.pay(rules::STALL_SLOT);
  m_exchange.player.earn(m_kind.slots, 1);
}

}  // namespace server
