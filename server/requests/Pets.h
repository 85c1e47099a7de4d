#pragma once

#include <cstdint>

namespace server {

class Game;
class Player;
struct Exchange;

// Pets and baby whales grow each time they are stroked. The level after so many times, from 0.
int grownLevel(const Game& game, std::int64_t touches);
int reputationAfter(const Game& game, std::int64_t touches);
// The experience for a level that the next one brings.
void earnGrowth(Exchange& exchange, std::int64_t touchesBefore);

// Of the pet in that house on the first floor; -1 when there is no such house.
int levelOfPet(const Game& game, const Player& player, std::int64_t house);
int reputationOfPet(const Game& game, const Player& player, std::int64_t house);

}  // namespace server
