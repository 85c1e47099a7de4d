#pragma once

#include <cstdint>

#include "Classes/rules/Upgrades.h"

// The food bank gives the player's dishes to six places, with each of its levels to one more.
namespace rules {

inline constexpr int LEVEL_FOR_FOOD_BANK = 100;  // the player's, for its repair
inline constexpr LevelPrice FOOD_BANK_PRICES[] = {
    {.gold = 10'000'000, .minutes = 24 * 60, .exp = 1000, .reputation = 500}};

inline constexpr int FOOD_BANK_PLACES = 6;
struct DonationPlace {
  int portions;       // of one dish
  std::int64_t wait;  // seconds until it takes the next ones
  int diamonds;       // that many of ten donations bring a diamond, and the others a viroru
};
inline constexpr DonationPlace DONATION_PLACES[FOOD_BANK_PLACES] = {
    // portions, wait, diamonds
    {100, 3'600, 1}, {200, 7'200, 2}, {300, 14'400, 3}, {400, 28'800, 4}, {500, 43'200, 5}, {600, 86'400, 10},
};

// For the player as well as for the bank.
constexpr std::int64_t expOfDonation(std::int64_t place, std::int64_t priceOfPortion) {
  return (place + 1) * priceOfPortion / 10;
}

}  // namespace rules
