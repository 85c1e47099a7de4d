#include "Classes/rules/Goods.h"

namespace rules {

std::string balanceOf(Good good) {
  const GoodNames& names = namesOf(good);
  const bool isNumbered = names.kinds > 1 && *names.balance != '\0';
  return isNumbered ? names.balance + std::to_string(good - names.good + 1) : names.balance;
}

}  // namespace rules
