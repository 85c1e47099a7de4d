#pragma once

#include <cstdint>

namespace server {

class Player;
struct Exchange;

// Brings the season's missions forward by what a request has counted.
void followSeason(Exchange& exchange, const Player& before);

// Claimed rewards that last as long as the season, by their type in season.xml.
enum SeasonAdvantage : int { SEASON_COOKING = 8 };

// In percent; 0 without one.
std::int64_t seasonAdvantage(const Exchange& exchange, SeasonAdvantage type);

}  // namespace server
