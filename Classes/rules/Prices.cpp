/*
 * Works out prices from the time, portions or profit still open, and looks up those of boosts and
 * cooking slots in fixed tables.
 */
#include "Classes/rules/Prices.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace rules {
namespace {

// By floor. What costs nothing is open from the start.
constexpr std::array<std::array<Amount, COOKING_SLOTS>, 2> SLOTS{{
    {{{VIRORU, 0}, {VIRORU, 0}, {VIRORU, 10}, {VIRORU, 100}}},
    {{{VIRORU, 0}, {VIRORU, 100}, {DIAMOND, 90}, {DIAMOND, 90}}},
}};

}  // namespace

// The price grows with the root of minutes times portions: 61 seconds count as 2 minutes, and with
// 800 portions the root is 40, which makes 4 on floor 0 and 20 on any other.
std::int64_t priceToFinishDish(int floor, std::int64_t secondsLeft, std::int64_t portions) {
  if (secondsLeft < 1) return 0;
  const std::int64_t minutes = (secondsLeft - 1) / 60 + 1;
  const double work = std::sqrt(static_cast<double>(minutes) * static_cast<double>(portions));
  return std::max<std::int64_t>(1, static_cast<std::int64_t>(floor == 0 ? work / 10 : work / 2));
}

std::int64_t priceToFinishSale(std::int64_t secondsLeft, std::int64_t seconds, std::int64_t profit) {
  if (secondsLeft < 1 || seconds < 1) return 0;
  const float share = static_cast<float>(secondsLeft) / static_cast<float>(seconds);
  // Rounded up: half the time left of a profit of 3000 costs 2.
  return static_cast<std::int64_t>(std::ceil(share * static_cast<float>(profit) / GOLD_FOR_VIRORU));
}

Amount priceOfBoost(Good currency, bool isSale) {
  const auto* price = std::ranges::find(BOOST_PRICES, currency, &BoostPrice::currency);
  // A currency that isn't in the table gets an empty Amount.
  if (price == std::end(BOOST_PRICES)) return {};
  return {currency, isSale ? price->inSale : price->usual};
}

int freeCookingSlots(int floor) {
  return static_cast<int>(std::ranges::count(SLOTS.at(floor), 0, &Amount::count));
}

const Amount& priceOfCookingSlot(int floor, int number) {
  // The reference stays valid, since the table is static; at() throws for a floor or number
  // outside it.
  return SLOTS.at(floor).at(number);
}

}  // namespace rules
