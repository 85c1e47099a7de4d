#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "server/Store.h"

namespace server {

class Game;
class Player;

// How another player stands to this one, as the game reads `confirm`.
enum class Bond : int { STRANGER = 0, FRIEND = 1, HAS_ASKED = 2, WAS_ASKED = 3 };

// What players do for each other and want of each other. The game numbers the first four.
enum DeedKind : int { LIKE = 1, CLEARED_PILE = 2, TIP = 3, PORTION = 4, ASKED = 5, BLOCKED = 6 };

// A player among the others: who is a friend, and what they have done for each other. Two who have asked each
// other are friends; so each deed is written down once, and both sides read the same. An account that is gone
// for good is nobody's friend any more.
//
//   if (Friends(game, player.id()).bond(other) == Bond::FRIEND) …
class Friends {
 public:
  Friends(Game& game, std::int64_t player);

  // --- Who they are
  Bond bond(std::int64_t other) const;
  bool hasBlocked(std::int64_t other) const { return find(BLOCKED, m_player, other) != nullptr; }
  std::vector<std::int64_t> all() const;
  bool isFull() const;                       // there is no room for one more
  std::vector<std::int64_t> asking() const;  // who waits for an answer
  std::vector<std::int64_t> blocked() const;

  std::int64_t askedAt(std::int64_t other) const;  // by the player; 0 when never

  // --- Changes. Each refuses what isn't possible.
  void ask(std::int64_t other);
  bool canAsk(std::int64_t other) const;
  void accept(std::int64_t other);
  void part(std::int64_t other);  // also before anything has begun
  void block(std::int64_t other);
  void unblock(std::int64_t other);

  // --- What they do for each other. A day ends at midnight.
  // Between the player and somebody, whoever of them did it.
  void note(DeedKind kind, std::int64_t from, std::int64_t to, std::int64_t at);
  bool hasDone(DeedKind kind, std::int64_t to) const;  // today
  std::int64_t likesToday() const;
  // So many friends have had something done for them today.
  std::int64_t visitedToday() const;
  // There are so many at most. Whoever has been among them can have more done.
  bool canHelp(std::int64_t other, std::int64_t most) const;
  std::int64_t receivedToday(DeedKind kind) const;  // from everybody
  std::int64_t tipsFrom(std::int64_t other) const;  // in the last four days
  // For the last seven days, today first: 1 done, 0 not, -1 not friends yet.
  static constexpr int DAYS = 7;
  std::array<int, DAYS> week(DeedKind kind, std::int64_t from, std::int64_t to) const;

 private:
  const Deed* find(DeedKind kind, std::int64_t from, std::int64_t to) const;
  std::vector<std::int64_t> whoAsked(bool andWasAsked) const;  // for the player's friendship
  void remove(DeedKind kind, std::int64_t from, std::int64_t to);
  std::int64_t midnight(int daysAgo) const;
  void checkRoom(std::int64_t other) const;
  void checkStranger(std::int64_t other) const;  // takes a request

  Game& m_game;
  std::int64_t m_player;
  std::vector<Deed> m_deeds;
};

// Whether a friend may still come today and do this for the owner. Each does it once a day; more come only
// from accounts that take turns, and bring the owner nothing.
bool canStillReceive(Game& game, const Player& owner, DeedKind kind);

// Somebody's till gets the same tip as the visitor who took it there.
void fillTill(Game& game, Player& owner, std::int64_t tip);

// An account is gone for good. What was done for each other stays, since it counts for the limits of the
// others' day.
void leaveFriends(Game& game, std::int64_t player);

// What neighbours have done meanwhile, and how much of the day's acts is used up.
void followFriends(Game& game, Player& player);

}  // namespace server
