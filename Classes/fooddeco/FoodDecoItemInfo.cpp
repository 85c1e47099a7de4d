#include "fooddeco/FoodDecoItemInfo.h"

FoodDecoItemInfo* FoodDecoItemInfo::clone() const {
  auto* copy = engine::make<FoodDecoItemInfo>();
  static_cast<SideDishValues&>(*copy) = *this;
  return copy;
}
