#pragma once

#include <cstdint>

namespace server {

class Game;
class Player;
struct Exchange;

// A parent whale for gift cards: the one that the request names. A second one of a kind renews the one that
// is there.
void buyWhale(Exchange& exchange, Player& receiver);

void addWhale(const Game& game, Player& receiver, std::int64_t kind);

bool hasBabyWhale(const Player& player);
// Only the baby has some.
int reputationOfWhales(const Game& game, const Player& player);

}  // namespace server
