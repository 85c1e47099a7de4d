#pragma once

#include <array>
#include <compare>
#include <cstdint>
#include <map>

namespace server {

class Player;

// What has its worth, but no balance: it stands in a text of the restaurant that the game writes.
struct Thing {
  enum Kind {
    // kind,     id
    DISH,        // floor, recipe book, recipe; portions are counted
    DECORATION,  // kind, whose floor's list, id, grade
    SIDE_DISH,   // tab, sub-tab, id
    CLOTHES,     // kind of staff and floor, person, part, id
    PERSON,      // kind of staff and floor, person
    INGREDIENT,  // shelf of the store, place on it
  };
  Kind kind;
  std::array<std::int64_t, 4> id{};

  friend auto operator<=>(const Thing&, const Thing&) = default;
};

using Things = std::map<Thing, std::int64_t>;  // how many of each

// Counts what a text holds. Refuses more than a million of one thing, however many elements name it, and more
// things than there are: the price of all could be none, and others would wait for it.
void add(Things& things, const Thing& thing, std::int64_t count = 1);

// What a request changes among the things in the player's texts. Whatever comes has to be given by the row,
// and is refused otherwise: so a text can be taken over from the game as it is, and nobody gains by it.
class Ledger {
 public:
  // The player as they were, and as the request leaves them.
  Ledger(const Player& before, const Player& now) : m_before(before), m_now(now) {}

  // What has come and nobody has given yet; what has gone and nobody has taken.
  Things came(Thing::Kind kind) const;
  Things gone(Thing::Kind kind) const;

  // All that the player has now.
  Things owned(Thing::Kind kind) const;

  // The row's part: something was cooked, bought or found; something was sold or used up, which refuses when
  // it isn't gone.
  void give(const Thing& thing, std::int64_t count) { m_given[thing] += count; }
  void take(const Thing& thing, std::int64_t count);
  Things takeGone(Thing::Kind kind);  // all that has gone, and answers it

  // Refuses when something has come that nobody gave.
  void settle() const;

 private:
  Things changes() const;

  const Player& m_before;
  const Player& m_now;
  Things m_given;
};

}  // namespace server
