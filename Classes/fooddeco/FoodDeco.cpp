#include "fooddeco/FoodDeco.h"

#include "deco/OvenDeco.h"
