#pragma once

#include <cstdint>
#include <initializer_list>
#include <span>
#include <string_view>

#include "server/Row.h"

namespace server {

// All that the server knows of a feature, in one file of requests/. Its name stands in features.list.
struct Feature {
  // A text of the restaurant, and its place when all of them are signed together.
  struct State {
    int place;
    std::string_view name;
  };

  std::span<const Row> rows = {};

  // What the login answer carries of the player's values. `name*3` stands for name1, name2 and name3.
  std::string_view values = "";
  std::string_view elements = "";  // records that stand among the values as XML
  std::initializer_list<State> states = {};

  // Works out what is told as a time span, in a copy of the player that only the answer sees.
  void (*atLogin)(Player& shown, std::int64_t now) = nullptr;
  // What a new player begins with and no file of starter/ can say.
  void (*atStart)(Player& player, std::int64_t now) = nullptr;
};

}  // namespace server
