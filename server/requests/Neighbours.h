#pragma once

#include <cstdint>
#include <map>
#include <vector>

namespace server {

class Game;
class Player;
class Store;

// The neighbours: players without an account, whom this server plays. neighbours/ says who they are. They
// stand among the other players, and every request treats them as such.

bool isNeighbour(const Player& player);
std::vector<std::int64_t> neighboursIn(Store& store);

// They move in when somebody first looks at other players, and again when their files have changed.
void moveNeighboursIn(Game& game);

// Makes the neighbours do what they have done for this player since somebody last asked: it follows from the
// clock, so that nothing has to run meanwhile.
void followNeighbours(Game& game, Player& player);

// When somebody was last in their restaurant.
std::int64_t lastSeen(const Player& player, std::int64_t now);
// The same of everybody who was ever here and is still a player.
std::map<std::int64_t, std::int64_t> lastSeen(Game& game);

}  // namespace server
