#pragma once

#include <cstdint>

#include "Classes/rules/Goods.h"

// What guests pay for a dish, and what they leave on the table.
namespace rules {

// --- On top of a recipe's price: side dishes on its plate, one for each star

constexpr int priceOfSideDish(int grade) {
  return (grade < 0 ? 0 : grade > 2 ? 2 : grade) + 1;
}

// --- What goods are worth when they are sold

inline constexpr int GOLD_OF_VIRORU = 1000;
inline constexpr int GOLD_OF_DIAMOND = 10'000;
constexpr int goldFor(const Amount& price) {
  return price.count * (price.good == DIAMOND ? GOLD_OF_DIAMOND : price.good == VIRORU ? GOLD_OF_VIRORU : 1);
}
// Decoration brings half of what it cost.
constexpr int soldFor(const Amount& price) {
  return goldFor(price) / 2;
}

// --- Tips

constexpr std::int64_t tipOf(std::int64_t payment) {
  return payment / 10;
}
// Upstairs by the manager's level. They pay it on top, without any of the following.
constexpr int tipInCafe(int price, int managerLevel) {
  return price * (managerLevel + 5) / 100;
}
// `percent` is what staff, pet and season add; a second server finds half of it once more.
constexpr std::int64_t collectedTip(std::int64_t tip, int percent) {
  return tip + tip * percent / 100;
}
constexpr std::int64_t extraTip(std::int64_t collected) {
  return collected / 2;
}

inline constexpr int TIP_OF_GOOD_SERVER = 20;

// The most that guests can leave who have paid so much, while pet and season add so many percent.
constexpr std::int64_t mostTips(std::int64_t payments, int added) {
  const int percent = TIP_OF_GOOD_SERVER + added;
  const std::int64_t collected = collectedTip(payments, percent);
  return (collected + extraTip(collected)) / 10 + 1;
}

}  // namespace rules
