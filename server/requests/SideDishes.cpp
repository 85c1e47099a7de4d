/*
 * Books what a player's side dishes cost and bring, wherever they lie: loose in the storage or on
 * the plate of a recipe. Both places are counted into the same Things, and the request handlers
 * settle the difference between before and after, by buying, selling, combining or giving. Grades,
 * prices and the chain from one grade to the next come from SideDishes, a view of the data file.
 * Other requests use drawSideDishes for what was drawn and priceOfPlate for what a plate adds to a
 * portion.
 */
#include "server/requests/SideDishes.h"

#include <algorithm>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/cipher/Base64.h"
#include "Classes/rules/SideDishes.h"
#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/requests/Floor.h"
#include "server/requests/Recipes.h"
#include "server/requests/Shop.h"
#include "server/requests/Tutorial.h"

namespace server {
namespace {

// The order of the three numbers matters: SideDishes::find reads them back as tab, subTab and id.
Thing sideDish(const Fields& element) {
  return {Thing::SIDE_DISH, {element.attribute("a"), element.attribute("b"), element.attribute("i")}};
}

void countStored(const Fields& storage, int /*floor*/, Things& things) {
  for (const Fields& dish : storage.elements("o")) add(things, sideDish(dish), dish.attribute("c"));
}

// Answers the number of dishes and adds them to `things`. A plate has one element for each dish,
// without the count `c` that the storage has. Empty text is an empty plate, but other text must
// hold a single "f" element.
std::int64_t countOnPlate(const std::string& text, Things& things) {
  if (text.empty()) return 0;
  pugi::xml_document plate;
  const bool isWhole = !!plate.load_string(cipher::base64_decode(text).c_str());
  const pugi::xml_node root = plate.first_child();
  if (!isWhole || std::string_view(root.name()) != "f" || root.next_sibling()) refuseDamaged("foodDecoInfo");
  const std::vector<Fields> dishes = Fields(root).elements("o");
  for (const Fields& dish : dishes) add(things, sideDish(dish));
  return std::ssize(dishes);
}

// For a plate that is stored already. One that can't be read is empty, in the game as well.
Things dishesOn(const std::string& plate) {
  Things dishes;
  try {
    countOnPlate(plate, dishes);
  } catch (const Refusal&) {
    // Not `dishes`, which could hold a part of the plate by the time of the refusal.
    return {};
  }
  return dishes;
}

void countOnPlates(const Fields& recipes, int /*floor*/, Things& things) {
  for (const Fields& recipe : recipes.elements("food"))
    for (const auto& [dish, count] : dishesOn(recipe.text("foodDecoInfo2"))) add(things, dish, count);
}

// --- prices

std::int64_t sell(Exchange& exchange, const SideDishes& catalogue) {
  std::int64_t gold = 0;
  // Withdrawn dishes are taken from the player too, but bring no gold. They have to be skipped
  // before gradeOf, which refuses for what the catalogue doesn't list.
  for (const auto& [dish, count] : exchange.things.takeGone(Thing::SIDE_DISH))
    if (catalogue.has(dish)) gold += count * rules::saleOfSideDish(catalogue.gradeOf(dish));
  return gold;
}

void sellStored(Exchange& exchange) {
  exchange.player.earn("gold", sell(exchange, SideDishes(exchange.game)));
}

// --- plates

void storePlate(Exchange& exchange) {
  // The length is tested first, so that an overlong text is refused before it is decoded. A plate
  // holds at most as many dishes as its recipe has stars: with 3 stars, a fourth dish is refused.
  const Fields& fields = exchange.fields;
  const int floor = floorOf(exchange);
  const std::int64_t book = fields.amount("chefId");
  const std::int64_t id = fields.amount("foodId");
  constexpr std::size_t longest = 10'000;  // a full plate takes a tenth of it
  Things onPlate;
  if (fields.text("foodDecoInfo").size() > longest ||
      countOnPlate(fields.text("foodDecoInfo"), onPlate) > recipeOf(exchange, floor, book, id).stars)
    refuseDamaged("foodDecoInfo");

  Records recipes(exchange.player, onFloor(floor, "foodBaseInfo"), "foodInfo", "food");
  pugi::xml_node recipe = recipes.findOrAdd({{"chefId", book}, {"foodId", id}});
  // A plate without side dishes comes without the element.
  recipe.remove_child("foodDecoInfo");
  // The old plate has to go before the new one is appended, or the recipe would have two of them.
  recipe.remove_child("foodDecoInfo2");
  recipe.append_child("foodDecoInfo2").text().set(fields.text("foodDecoInfo").c_str());
  recipes.keep(exchange.player);
}

// Purchases and sales of one request are a single deal. If the new dishes cost 500 gold and the
// old ones bring 800, `gold` ends at -300, which the player receives.
void tradeForPlate(Exchange& exchange) {
  const SideDishes catalogue(exchange.game);
  Deal deal;
  for (const auto& [dish, count] : exchange.things.came(Thing::SIDE_DISH)) {
    deal.buy(rules::costOfSideDish(catalogue.gradeOf(dish)), count);
    exchange.things.give(dish, count);
  }
  deal.gold -= sell(exchange, catalogue);
  deal.close(exchange);
}

// The tutorial's step with side dishes gives the player the first one.
void giveFirst(Exchange& exchange) {
  constexpr std::int64_t step = 5;
  Player& player = exchange.player;
  // Counts just once, when the player stands at 5 and the request tells of 6. The step is raised
  // even if no dish came with it.
  if (exchange.fields.number("tutorial") != step + 1 || player.number("tutorial") != step) return;
  raiseStep(player, "tutorial", step + 1);
  const Things came = exchange.things.came(Thing::SIDE_DISH);
  if (came.empty() || player.number("firstSideDish") != 0) return;
  const Thing& first = came.begin()->first;
  // The gift is a plain dish. One of a higher grade isn't given here and is left for tradeForPlate
  // to charge.
  if (SideDishes(exchange.game).gradeOf(first) != 0) return;
  exchange.things.give(first, 1);
  player.set("firstSideDish", 1);
}

// The plate is stored first, since the dishes on it count as the player's. The gift comes before
// the trade, so that it is given before the rest is charged.
void savePlate(Exchange& exchange) {
  storePlate(exchange);
  giveFirst(exchange);
  tradeForPlate(exchange);
}

// --- combining: five of a grade are one of the next, and all that the player has may go at once

void combine(Exchange& exchange) {
  const SideDishes catalogue(exchange.game);
  std::map<Thing, std::int64_t> worth;  // in plain ones
  // Adds up dishes by what they become in the end, so that different dishes can't pay for each
  // other. `plain` is indexed by grade and needs an entry for each one up to BEST_SIDE_DISH.
  const auto add = [&](const Things& things, std::int64_t sign) {
    constexpr std::int64_t five = rules::COMBINED_SIDE_DISHES;
    constexpr std::int64_t plain[] = {1, five, five * five};
    for (const auto& [dish, count] : things)
      worth[catalogue.bestOf(dish)] += sign * count * plain[catalogue.gradeOf(dish)];
  };
  const Things made = exchange.things.came(Thing::SIDE_DISH);
  add(exchange.things.gone(Thing::SIDE_DISH), 1);
  add(made, -1);
  // Ten plain dishes gone and two of the next grade made leave 10 - 2 * 5 = 0, which is fine. A
  // third one made would leave -5 and is refused. This is settled for the whole request before the
  // first dish is given.
  for (const auto& [dish, left] : worth)
    if (left < 0) refuseDamaged("foodstuffStorageInfo");
  for (const auto& [dish, count] : made) exchange.things.give(dish, count);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {4036, Proof::Signed, "save a dish decoration", "", "", "foodstuffStorageInfo", savePlate},
    {4037, Proof::Signed, "upgrade side dishes", "", "", "foodstuffStorageInfo", savePlate},
    {4034, Proof::Signed, "sell side dishes", "", "", "foodstuffStorageInfo", sellStored},
    {4033, Proof::Signed, "combine side dishes", "", "", "foodstuffStorageInfo", combine},
};

}  // namespace

// Keeps a reference to the document, not a copy, so the document has to outlive this object.
SideDishes::SideDishes(const Game& game)
    : m_file(dataFile(game.settings(), "info/fooddeco/bdeco_info.xml")) {}

// Answers an empty node when there is none, which `has` turns into false and entryOf into a
// refusal. The fourth number of the id plays no part.
pugi::xml_node SideDishes::find(const Thing& dish) const {
  const auto [tab, subTab, id, _] = dish.id;
  return m_file.child("category").find_child([&](pugi::xml_node one) {
    return one.attribute("id1").as_llong() == tab && one.attribute("id2").as_llong() == subTab &&
           one.attribute("id3").as_llong() == id;
  });
}

pugi::xml_node SideDishes::entryOf(const Thing& dish) const {
  const pugi::xml_node entry = find(dish);
  if (!entry) refuseDamaged("foodstuff");
  return entry;
}

// Clamped, so that a grade outside the range in the data file can't lead `combine` past the end of
// its table.
int SideDishes::gradeOf(const Thing& dish) const {
  return std::clamp(entryOf(dish).attribute("grade").as_int(), 0, rules::BEST_SIDE_DISH);
}

// Follows `next` until it is negative. If 4 leads to 9 and 9 to 14, then 4, 9 and 14 all answer
// 14, which makes the result a key for the whole chain. The loop is bounded by the number of
// grades, so it ends even if the entries form a circle.
Thing SideDishes::bestOf(const Thing& dish) const {
  Thing best = dish;
  for (int grade = 0; grade < rules::BEST_SIDE_DISH; ++grade) {
    const std::int64_t next = entryOf(best).attribute("next").as_llong();
    if (next < 0) break;
    best.id[2] = next;
  }
  return best;
}

bool SideDishes::isPrize(const Thing& dish, int grade) const {
  if (gradeOf(dish) > grade) return false;
  std::vector<std::int64_t> ids;
  for (const pugi::xml_node entry : m_file.child("category"))
    if (entry.attribute("id1").as_llong() == dish.id[0] && entry.attribute("id2").as_llong() == dish.id[1])
      ids.push_back(entry.attribute("id3").as_llong());
  // The order of the entries in the file decides: the first prizesOf(n) of the n in this list can
  // be drawn. Comparing bestOf also lets the higher grades of those through, up to `grade`.
  for (std::size_t i = 0; i < rules::prizesOf(ids.size()); ++i) {
    Thing prize = dish;
    prize.id[2] = ids[i];
    if (bestOf(prize) == bestOf(dish)) return true;
  }
  return false;
}

// Counts pieces, not kinds: three of one dish and two of another are 5 against `most`.
std::int64_t drawSideDishes(Exchange& exchange, std::int64_t most, int grade) {
  const Things drawn = exchange.things.came(Thing::SIDE_DISH);
  if (drawn.empty()) return 0;
  const SideDishes catalogue(exchange.game);
  std::int64_t all = 0;
  for (const auto& [dish, count] : drawn) {
    all += count;
    if (!catalogue.isPrize(dish, grade)) refuseDamaged("foodstuff");
    exchange.things.give(dish, count);
  }
  if (all > most) refuseDamaged("foodstuff");
  return all;
}

// Dishes that were withdrawn add nothing, and neither does a plate that can't be read. Two dishes
// worth 3 and one worth 5 add 11.
int priceOfPlate(const Game& game, const std::string& plate) {
  const Things dishes = dishesOn(plate);
  if (dishes.empty()) return 0;
  const SideDishes catalogue(game);
  int price = 0;
  for (const auto& [dish, count] : dishes)
    if (catalogue.has(dish))
      price += static_cast<int>(count) * rules::priceOfSideDish(catalogue.gradeOf(dish));
  return price;
}

// Storage and plates are both holders of side dishes, so moving one from the storage to a plate is
// neither a purchase nor a sale.
const Feature features::sideDishes = {
    .rows = ROWS,
    .holders = {{"foodstuffStorageInfo", "si", countStored}, {"foodBaseInfo", "foodInfo", countOnPlates}},
    .states = {{10, "foodstuffStorageInfo"}},
};

}  // namespace server
