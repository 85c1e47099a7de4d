#pragma once

#include <cstdint>
#include <pugixml.hpp>
#include <span>

#include "Classes/rules/Goods.h"
#include "server/Refusal.h"
#include "server/Row.h"
#include "server/requests/Shop.h"

namespace server {

class Game;
class Player;

// Who a present is from: another player, or the game's makers, who may say what it is for.
struct Letter {
  const Player* from = nullptr;
  Text message = {};
  std::int64_t date = 0;  // else it is from now
};

struct Gift {
  rules::Amount amount;
  Letter letter = {};
};

// Puts something into a player's mailbox, where it waits to be claimed.
void present(Player& receiver, const Game& game, std::span<const Gift> gifts);
void present(Player& receiver, const Game& game, const rules::Amount& amount, const Letter& letter = {});
void presentDecoration(Player& receiver, const Game& game, ShopKind kind, std::int64_t item);
std::int64_t countPresents(const Player& player);

// Gives what an event's attributes promise, `rewardType` and so on. A decoration has to come with the storage
// that the request tells.
void giveReward(Exchange& exchange, pugi::xml_node event);

// What has ended stays on the player's screen with its button, and a refusal would start the game again. So a
// claim counts for so many seconds more.
inline constexpr std::int64_t LATEST_CLAIM = 3600;

}  // namespace server
