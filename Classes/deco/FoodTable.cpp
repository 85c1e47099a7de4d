#include "deco/FoodTable.h"

#include <algorithm>

namespace {

constexpr int CAPACITY_PER_GRADE = 1000;
constexpr int MAX_CAPACITY = 6000;

}  // namespace

int FoodTable::getOriginalCapacity() const {
  return std::min(grade > 0 ? grade * CAPACITY_PER_GRADE : values.capacity, MAX_CAPACITY);
}

int FoodTable::getCapacity() const {
  return getOriginalCapacity();
}
