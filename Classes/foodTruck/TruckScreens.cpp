#include "foodTruck/FoodTruck.h"

void FoodTruck::openRepair() {}

void FoodTruck::openUpgrade() {}

void FoodTruck::openCookBook() {}

void FoodTruck::openCookingInfo() {}
