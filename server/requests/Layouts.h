#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace server {

class Fields;
class Player;
struct Row;

// Of each floor's saved layouts one is on the map: "decoInfo" and "foodInfo", which everybody reads, are its
// texts. The others' wait under this name.
std::string waitingText(std::string_view text, int layout);

// The requests that change those texts name the layout that the game has on the map.
void followLayout(Player& player, const Row& row, const Fields& fields);

}  // namespace server
