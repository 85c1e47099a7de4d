/*
 * Turns a good into its name in records or requests, both taken from its row in GOODS.
 */
#include "Classes/rules/Goods.h"

#include <string_view>

namespace rules {

std::string balanceOf(Good good) {
  const GoodNames& names = namesOf(good);
  // Ingredients have several kinds but an empty balance, which without the second check would
  // become a bare number.
  const bool isNumbered = names.kinds > 1 && *names.balance != '\0';
  return isNumbered ? names.balance + std::to_string(good - names.good + 1) : names.balance;
}

std::string fieldOf(Good good) {
  const std::string_view balance = namesOf(good).balance;
  constexpr std::string_view floor = "cafe.";
  // STORE_PART gives "foodStoreItem".
  return std::string(balance.starts_with(floor) ? balance.substr(floor.size()) : balance);
}

}  // namespace rules
