#pragma once

namespace server {

class Player;
struct Exchange;

// Whichever request has changed a floor: refuses more ground than the player has bought.
void checkGround(const Exchange& exchange, const Player& before);

}  // namespace server
