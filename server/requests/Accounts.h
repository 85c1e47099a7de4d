#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "server/Player.h"

namespace server {

class Game;
class Request;
class Store;

// How long a deleted account can be had back.
inline constexpr std::int64_t DAY = 86400;

// The ids of other services that open an account.
inline constexpr const char* SIGN_IN_IDS[] = {"facebookId", "kakaoId", "appleId", "googleId"};

std::int64_t secondsSinceDeletion(const Player& player, std::int64_t now);  // 0 when it isn't deleted

// Without values when nobody has that number, or can have the account back any more.
Player accountOf(Game& game, std::int64_t number);

// Makes the record of a new account. The game finds its restaurant by the number alone, whichever file of
// players a server was started with, so no other file may give it to somebody else.
std::int64_t newAccount(Game& game);

// Who plays here, when it is one alone; else 0. Neighbours and deleted accounts don't count.
std::int64_t onlyPlayer(Store& store);

// The numbers of all accounts that this file has ever held, those that are gone included.
std::vector<std::int64_t> everyAccount(Store& store);

// Nobody when no account owns the id, or only one that was deleted too long ago.
Player ownerOf(Game& game, const char* kind, const std::string& id);

// --- The end of an account

// Whoever can't sign in to a deleted account can't have it back, either: its day is over at once.
void endDayWithoutSignIn(Player& player, std::int64_t now);

// One that nobody can have back any more is forgotten: it isn't in its club and on its friends' lists any
// more. One at a time, because somebody waits for it, and only when that one's record is written to the disk
// in any case. It keeps up: whoever comes and goes asks for more than that.
void forgetDeletedAccount(Game& game);

// Somebody signs in. An account that they have imported replaces the one with which they did so, and is lost
// to the edition that it comes from.
void replaceAccount(Game& game, const Request& login, Player& player);

// Refuses what can't be a manager's name.
void checkName(const std::string& name, int shortest);

// Letters and digits that nobody can guess, and nobody confuses when they are read out.
std::string randomText(std::size_t length);

}  // namespace server
