#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <utility>

#include "server/Player.h"
#include "server/Row.h"

namespace rules {
struct TextKind;
}

namespace server {

// Who asks for something that only names them, such as a list: the neighbours have done by then what they
// would have.
Player asker(Exchange& exchange);

// Another player as the one who asks hears of them: neighbours have their texts in both languages. Only to be
// told, never to be saved. Without values when there is nobody, or nobody any more.
Player seenBy(const Exchange& exchange, std::int64_t player);

// Somebody whom the player has seen a moment ago may have deleted the account.
[[noreturn]] void refuseUnknownPlayer();

// Whatever a player writes for others comes through here: refuses what the game's own box doesn't take.
void checkText(const std::string& field, const std::string& text, const rules::TextKind& kind);

// The same for the name of an animal, which has its usual one without.
void checkAnimalName(const std::string& field, const std::string& name);

// A list of other players. All such lists tell the same of each, and some a few values more.
class PlayerList {
 public:
  static constexpr int LONGEST = 100;  // of those that have an order

  using Values = std::initializer_list<std::pair<const char*, std::int64_t>>;

  void add(const Player& player, Values more = {});
  void tell(Exchange& exchange) const;

 private:
  std::string m_rows;
};

}  // namespace server
