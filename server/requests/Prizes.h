#pragma once

#include <cstdint>

#include "Classes/rules/Goods.h"
#include "Classes/rules/Upgrades.h"
#include "server/Row.h"

namespace server {

class Player;

// What the game draws and the request tells. Each of these gives the player the prize and answers how many
// draws it took, 0 when it wasn't drawn; each refuses what can't be drawn.

// An amount up to the largest that can be won.
int drawAmount(Exchange& exchange, rules::Good good, std::int64_t most);
// One part, told by its kind from 1 on. Vehicles that don't run yet need none.
int drawPart(Exchange& exchange, rules::Good first, bool isNeeded);
// The same of a vehicle with levels, as long as they take more of that part.
int drawNeededPart(Exchange& exchange, rules::UpgradeCategory category, rules::Good first);
// A piece of a recipe: of a chef who is there and whose line isn't complete.
bool needsRecipePiece(const Player& player, std::int64_t line);
int drawRecipePiece(Exchange& exchange);

}  // namespace server
