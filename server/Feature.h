#pragma once

#include <cstdint>
#include <initializer_list>
#include <span>
#include <string_view>

#include "server/Row.h"
#include "server/Things.h"

namespace server {

// All that the server knows of a feature, in one file of requests/. Its name stands in features.list.
struct Feature {
  // A text of the restaurant, and its place when all of them are signed together.
  struct State {
    int place;
    std::string_view name;
  };

  // A text that the game writes and that holds what is worth something. Every row that keeps it is held to
  // what it gives. Each floor may have one of that name.
  struct Holder {
    std::string_view text;
    std::string_view root;  // its top element
    void (*count)(const Fields& root, int floor, Things& things);
  };

  std::span<const Row> rows = {};
  std::initializer_list<Holder> holders = {};

  // What the login answer carries of the player's values besides the goods. `name*3` stands for name1, name2
  // and name3.
  std::string_view values = "";
  // The same of the second floor, which has an answer of its own. The player has them with "cafe." in front.
  std::string_view cafeValues = "";
  std::string_view elements = "";  // records that stand among the values as XML
  // The same of what belongs to a day. A game that stays open hears of them after each midnight, too.
  std::string_view dayValues = "";
  std::string_view dayElements = "";
  std::initializer_list<State> states = {};

  // What a new day brings (requests/Day.h). Called more often than once a day.
  void (*atDay)(Player& player, Game& game) = nullptr;
  // What went on while the player was away; a login is the first to hear of it.
  void (*atReturn)(Player& player, const Game& game) = nullptr;
  // Works out what isn't stored as it is told, such as time spans, in a copy of the player that only the
  // answer sees.
  void (*atLogin)(Player& shown, const Game& game) = nullptr;
  void (*atCafe)(Player& shown, const Game& game) = nullptr;  // the same for the second floor's answer
  // What a new player begins with and no file of starter/ can say.
  void (*atStart)(Player& player, const Game& game) = nullptr;
};

}  // namespace server
