/*
 * Picks the sentence by what would help: with 2 chairs missing, 2 without a table ask for tables,
 * but only 1 asks for chairs.
 */
#include "shop/MissingChairs.h"

#include <algorithm>

#include "common/Text.h"
#include "deco/ChairInfo.h"
#include "shop/Shop.h"

std::string tellMissingChairs(const Shop& floor, int missing) {
  const auto withoutTable =
      std::ranges::count_if(floor.chairList, [](const auto& one) { return !one->table; });
  return withoutTable >= missing
             ? tr("의자 {}개에 테이블이 필요합니다.", "Put {} more chair{s} at the tables.", missing)
             : tr("사용할 수 있는 의자 {}개가 부족합니다.", "You need {} more available chair{s}.", missing);
}
