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

// Visitors see the layout that the owner has chosen for them; without a choice, the primary one.
const std::string& textForFriends(const Player& owner, int floor, std::string_view text);

// The requests that change those texts name the layout that the game has on the map.
void followLayout(Player& player, const Row& row, const Fields& fields);

}  // namespace server
