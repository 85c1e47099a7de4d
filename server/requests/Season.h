#pragma once

#include <cstdint>

namespace server {

class Player;
struct Exchange;

// Brings the season's missions forward by what a request has counted.
void followSeason(Exchange& exchange, const Player& before);

// Claimed rewards that last as long as the season, by their type in season.xml.
enum SeasonAdvantage : int { SEASON_SHELF = 5, SEASON_TIP = 6, SEASON_COOKING = 8 };

// More stock on each shelf, else percent; 0 without one. It holds until the next season begins, because a
// window may have shown it before the end of the last.
std::int64_t seasonAdvantage(const Exchange& exchange, SeasonAdvantage type);

}  // namespace server
