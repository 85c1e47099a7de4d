#pragma once

#include <cstdint>
#include <optional>

#include "server/Club.h"

namespace server {

class Game;
class Player;
struct Exchange;

// A club while something happens in it. Each change also stands in the club's chat, at the moment `at`: what
// neighbours do is written down later than it happens.
class ClubHouse {
 public:
  ClubHouse(Game& game, Club& club) : m_game(game), m_club(club) {}

  // --- Who is here. `by` is the officer who decides.
  void admit(std::int64_t player, std::int64_t at, std::int64_t by = 0);
  void decline(std::int64_t applicant);
  // The officer who has been here longest takes over from a CEO, or a member.
  void leave(std::int64_t player, std::int64_t at);
  // The same while the former CEO stays.
  void handOver(std::int64_t ceo, std::int64_t at);
  void remove(std::int64_t player, std::int64_t at, std::int64_t by);
  void setRole(std::int64_t player, ClubRole role, std::int64_t at, std::int64_t by = 0);

  // Diamonds for all mailboxes.
  void present(int diamonds, const Text& message);
  // A line in the chat. Answers its number.
  std::int64_t tell(ClubEvent event, std::int64_t player, std::int64_t at, const Text& text = {});

 private:
  void drop(std::int64_t player);
  bool isDeleted(std::int64_t player) const;
  std::int64_t heirOf(std::int64_t ceo) const;  // 0 when there is nobody else

  Game& m_game;
  Club& m_club;
};

Text nameOf(Game& game, std::int64_t player);
// How many recipes of each line they can cook.
DishCounts recipesOf(Game& game, std::int64_t player);

// A club as it is by now: what its neighbours have done since somebody last asked is written down first.
std::optional<Club> clubAt(Game& game, std::int64_t id);

// Where a player is a member, or waits to be let in.
std::optional<Club> clubOf(Game& game, std::int64_t player);

// The club of who asks. Refuses without one, and when they may not do there what takes this role.
Club ownClub(Exchange& exchange, ClubRole least = MEMBER);

// The player leaves for good, wherever they are a member or wait.
void leaveClub(Game& game, std::int64_t player);
// Somebody else leads their club from now on, if they do.
void handOverClub(Game& game, std::int64_t player);

}  // namespace server
