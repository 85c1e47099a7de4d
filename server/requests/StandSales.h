#pragma once

#include <cstdint>
#include <string>

#include "server/Records.h"

namespace server {

class Game;
class Player;

// The stand for friends as they find it: its first dish, which is on sale when it is cooked.
class StandSales {
 public:
  StandSales(const Game& game, const Player& owner);

  // The dish that a friend can buy at that moment; -1 when there is none.
  std::int64_t dish(std::int64_t at) const;
  void sellPortion(Player& owner);
  // To another player, who gets what they pay for in any case.
  void sellToPlayer(Game& game, Player& owner);
  std::string toldToFriends(std::int64_t at) const;  // a text of its own form

 private:
  Records m_cookings;
  pugi::xml_node m_first;
  std::int64_t m_portions = 0;  // of a whole dish
};

// What a portion costs.
std::int64_t priceOfStandDish(const Game& game, std::int64_t dish);

}  // namespace server
