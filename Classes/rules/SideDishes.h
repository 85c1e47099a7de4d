#pragma once

#include <cstddef>

#include "Classes/rules/Goods.h"
#include "Classes/rules/Sales.h"

// What side dishes cost, bring and become. What they add to a dish's price is told in Sales.h.
namespace rules {

inline constexpr int BEST_SIDE_DISH = 2;  // grade, from 0
// The first third of each list is plain. Only that can be won.
constexpr std::size_t prizesOf(std::size_t sideDishes) {
  return sideDishes / 3;
}
// So many of a grade are combined into one of the next.
inline constexpr int COMBINED_SIDE_DISHES = 5;

// By grade.
constexpr Amount costOfSideDish(int grade) {
  constexpr Amount costs[] = {{GOLD, 1000}, {GOLD, 10'000}, {VIRORU, 100}};
  return grade < 0 || grade > BEST_SIDE_DISH ? Amount{} : costs[grade];
}
// They are sold for a quarter, in gold.
constexpr int saleOfSideDish(int grade) {
  return goldFor(costOfSideDish(grade)) / 4;
}

}  // namespace rules
