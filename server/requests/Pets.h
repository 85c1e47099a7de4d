#pragma once

#include <cstdint>

namespace server {

class Game;
class Player;

// Pets and baby whales grow each time they are stroked. The level after so many times, from 0.
int grownLevel(const Game& game, std::int64_t touches);

// Of the pet in that house on the first floor; -1 when there is no such house.
int levelOfPet(const Game& game, const Player& player, std::int64_t house);
int reputationOfPet(const Game& game, const Player& player, std::int64_t house);

}  // namespace server
