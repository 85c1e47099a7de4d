#include "fooddeco/FoodDecoShop.h"

// Nothing to show yet.
bool FoodDecoShop::init() {
  return false;
}
