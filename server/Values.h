#pragma once

#include <string>
#include <string_view>

namespace server {

class Player;

// These values as elements, without those that there are none of. `name*3` stands for name1, name2 and name3.
// The player may have them with something in front.
std::string valuesOf(const Player& player, std::string_view names, std::string_view prefix = "");

}  // namespace server
