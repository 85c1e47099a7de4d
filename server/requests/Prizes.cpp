/*
 * Each draw reads one request field whose name comes from the good, checks it, pays the prize into
 * the player's balance and answers 1 or 0, so that callers can add draws up. drawNeededPart and
 * drawRecipePiece only work out whether a part is still needed, and leave refusing and paying to
 * drawPart.
 */
#include "server/requests/Prizes.h"

#include <string>

#include "Classes/rules/Recipes.h"
#include "server/Fields.h"
#include "server/Player.h"
#include "server/Refusal.h"
#include "server/requests/Premises.h"
#include "server/requests/Upgrades.h"

namespace server {

using rules::fieldOf;

int drawAmount(Exchange& exchange, rules::Good good, std::int64_t most) {
  const std::int64_t amount = exchange.fields.amount(fieldOf(good));
  if (amount > most) refuseDamaged(fieldOf(good));
  exchange.player.earn(rules::balanceOf(good), amount);
  return amount > 0 ? 1 : 0;
}

int drawPart(Exchange& exchange, rules::Good first, bool isNeeded) {
  const std::int64_t kind = exchange.fields.amount(fieldOf(first));
  // This comes before the check of the need, so a draw without such a part isn't refused even if
  // the player needs none.
  if (kind == 0) return 0;
  if (!isNeeded || kind > rules::namesOf(first).kinds) refuseDamaged(fieldOf(first));
  // Kinds count from 1 and goods from first, so kind 3 pays one of first + 2.
  exchange.player.earn({first + static_cast<int>(kind - 1), 1});
  return 1;
}

int drawNeededPart(Exchange& exchange, rules::UpgradeCategory category, rules::Good first) {
  const auto kind = static_cast<int>(exchange.fields.amount(fieldOf(first)));
  // Kind 0 must not reach missingParts, as it would ask for the good before first.
  const bool isNeeded = kind > 0 && missingParts(exchange, category, first + (kind - 1)) > 0;
  return drawPart(exchange, first, isNeeded);
}

bool needsRecipePiece(const Player& player, std::int64_t line) {
  return line <= Premises(player, 0).count("ov") &&
         player.number("coupon" + std::to_string(line)) < rules::LEGEND_PIECES;
}

int drawRecipePiece(Exchange& exchange) {
  const bool isNeeded = needsRecipePiece(exchange.player, exchange.fields.amount("coupon"));
  return drawPart(exchange, rules::RECIPE_PIECE, isNeeded);
}

}  // namespace server
