#pragma once

namespace server {

class Player;
struct Exchange;

// What the request has brought the player also counts for the club's missions.
void followClub(Exchange& exchange, const Player& before);

}  // namespace server
