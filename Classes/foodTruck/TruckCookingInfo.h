#pragma once

#include "cookbook/StallDish.h"

// A dish that the truck cooks, or sells portion by portion.
using TruckCookingInfo = StallDish;
