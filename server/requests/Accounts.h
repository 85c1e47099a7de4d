#pragma once

#include <cstdint>
#include <string>

#include "server/Player.h"

namespace server {

class Game;

// How long a deleted account can be had back, and a transfer code holds.
inline constexpr std::int64_t DAY = 86400;

// The ids of other services that open an account.
inline constexpr const char* SIGN_IN_IDS[] = {"facebookId", "kakaoId", "appleId", "googleId"};

std::int64_t secondsSinceDeletion(const Player& player, std::int64_t now);  // 0 when it isn't deleted

// Nobody when no account owns the id, or only one that was deleted too long ago.
Player ownerOf(Game& game, const char* kind, const std::string& id);

// Refuses what can't be a manager's name.
void checkName(const std::string& name, int shortest);

// Letters and digits that nobody can guess, and nobody confuses when they are read out.
std::string randomText(std::size_t length);

}  // namespace server
