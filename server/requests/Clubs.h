#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "server/Answer.h"
#include "server/requests/ClubHouse.h"

namespace server {

// What the game reads of a club wherever it is told whole. Members' rewards are those for the level that they
// have heard of.
std::vector<Value> tellClub(Exchange& exchange, Club& club, std::int64_t player);
void hearLevel(Game& game, Club& club, std::int64_t player);
// The player's own club, at a login.
void tellClub(Exchange& exchange, Player& shown);

// Somebody in a list of members, with a few values more. Nothing when the account is gone.
std::string tellPerson(const Exchange& exchange, std::int64_t player, const std::vector<Value>& more);

}  // namespace server
