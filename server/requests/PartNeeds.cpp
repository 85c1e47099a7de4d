/*
 * Tells whether a player can still use one more part. Boat, truck and drone parts are judged by
 * what their own thing lacks; the others by comparing the balance with what the cafe's remaining
 * levels take.
 */
#include "server/requests/PartNeeds.h"

#include "Classes/rules/Ingredients.h"
#include "server/Player.h"
#include "server/requests/Boat.h"
#include "server/requests/Premises.h"
#include "server/requests/Shop.h"
#include "server/requests/Upgrades.h"

namespace server {
namespace {

// Its shelves and the cafe's larger sizes take the same.
std::int64_t partsForStore(const Exchange& exchange, const Premises& cafe) {
  std::int64_t parts = 0;
  for (int shelf = 0; shelf < rules::SHELVES; ++shelf)
    parts += partsAhead(exchange, rules::UPGRADE_FOOD_STORE, shelf);
  const Shop sizes(exchange.game, 1, SHOP_SIZE);
  // Sizes are found by columns plus rows. A cafe of 8 by 8 begins with size 17, and the loop ends
  // at the first sum that has no size.
  std::int64_t sides = cafe.columns() + cafe.rows();
  while (const pugi::xml_node size = sizes.size(++sides)) parts += size.attribute("item").as_llong();
  return parts;
}

std::int64_t partsForCafe(const Exchange& exchange, rules::Good first) {
  const Premises cafe(exchange.player, 1);
  // Without a layout nothing takes parts, so no balance is below the need.
  if (cafe.columns() == 0) return 0;
  return first == rules::STORE_PART ? partsForStore(exchange, cafe)
                                    : partsAhead(exchange, rules::UPGRADE_PANTRY, 0);
}

}  // namespace

bool isPartOfUse(const Exchange& exchange, rules::Good part) {
  const rules::Good first = rules::namesOf(part).good;
  if (first == rules::BOAT_PART) return needsBoatPart(exchange.player, rules::partNumber(first, part));
  if (first == rules::TRUCK_PART) return missingParts(exchange, rules::UPGRADE_FOOD_TRUCK, part) > 0;
  if (first == rules::DRONE_PART) return missingParts(exchange, rules::UPGRADE_DRONE, part) > 0;
  return exchange.player.number(rules::balanceOf(part)) < partsForCafe(exchange, first);
}

}  // namespace server
