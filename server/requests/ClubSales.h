#pragma once

namespace server {

class Player;
struct Club;
struct Exchange;

// A report tells how many dishes guests were served.
void countClubSales(const Exchange& exchange, const Player& known, Club& club);

}  // namespace server
