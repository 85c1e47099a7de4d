#pragma once

#include "Classes/rules/Goods.h"
#include "server/requests/Shop.h"

namespace server {

class Player;

// Puts something into a player's mailbox, from the game's makers.
void present(Player& receiver, const rules::Amount& amount);
void presentDecoration(Player& receiver, ShopKind kind, std::int64_t item);

}  // namespace server
