/*
 * Sells the parts of the cafe's pantry, lets ingredients be thrown away, and tells how full the
 * pantry is and how much it can hold. countIngredients turns the pantryInfo of a request into
 * counted things, and throwAway and ingredientsIn work on such counts.
 */
#include "server/requests/Pantry.h"

#include <algorithm>

#include "Classes/rules/Ingredients.h"
#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/requests/Parts.h"
#include "server/requests/Premises.h"

namespace server {
namespace {

constexpr const char* PART = "cafe.pantryItem";

// Shelf and food together make the key, so the same food on two shelves is two different things.
void countIngredients(const Fields& root, int /*floor*/, Things& things) {
  for (const Fields& one : root.elements("i"))
    add(things, {Thing::INGREDIENT, {one.attribute("s"), one.attribute("f")}}, one.attribute("c"));
}

void throwAway(Exchange& exchange) {
  const Fields& fields = exchange.fields;
  exchange.things.take({Thing::INGREDIENT, {fields.amount("shelfId"), fields.amount("foodId")}},
                       fields.amount("cnt"));
  // Whatever is still gone after the take was not named by the request, which is then refused.
  if (!exchange.things.gone(Thing::INGREDIENT).empty()) refuseDamaged("pantryInfo");
}

void buyPantryParts(Exchange& exchange) {
  buyMissingParts(exchange, PART);
}

void buyPantryPart(Exchange& exchange) {
  // Kinds 0 to 2 pass; itemId 0 earns cafe.pantryItem1.
  buyPart(exchange, PART, 3);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {4027, Proof::Counted, "buy missing pantry parts", "", "", "", buyPantryParts},
    {4028, Proof::Counted, "buy a pantry part", "", "", "", buyPantryPart},
    {4029, Proof::Signed, "throw ingredients away", "", "", "cafe.pantryInfo=pantryInfo", throwAway},
};

}  // namespace

std::int64_t ingredientsIn(const Exchange& exchange) {
  // Adds up units, not kinds: 3 of one ingredient and 4 of another make 7.
  std::int64_t units = 0;
  for (const auto& [ingredient, count] : exchange.things.owned(Thing::INGREDIENT)) units += count;
  return units;
}

std::int64_t pantryCapacity(const Exchange& exchange) {
  constexpr std::int64_t daddy = 1;
  constexpr std::int64_t mommy = 2;
  const Player& player = exchange.player;
  const pugi::xml_document& levels = dataFile(exchange.game.settings(), "info/etc/pantry_upgrade_info.xml");
  // Without a record the level is 0, and the row for level 0 is looked up. A level that has no row
  // gives a storage of 0.
  const std::string level = std::to_string(Premises(player, 1).level(rules::UPGRADE_PANTRY, 0));
  const pugi::xml_node row =
      levels.document_element().find_child_by_attribute("upgrade", "level", level.c_str());
  const Records whales(player, "whaleInfo", "whaleInfo", "whale");
  const auto count = [&](std::int64_t kind) {
    return static_cast<int>(std::ranges::count_if(
        whales.all(), [kind](pugi::xml_node whale) { return valueOf(whale, "whaleId") == kind; }));
  };
  return rules::pantryCapacity(row.attribute("storage").as_int(),
                               static_cast<int>(player.number("cafe.skill1")), count(daddy), count(mommy));
}

const Feature features::pantry = {
    .rows = ROWS,
    .holders = {{"pantryInfo", "p", countIngredients}},
};

}  // namespace server
