#include "fooddeco/FoodDecoStorage.h"

// Nothing to show yet.
bool FoodDecoStorage::init() {
  return false;
}
