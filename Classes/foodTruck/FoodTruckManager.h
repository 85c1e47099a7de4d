#pragma once

#include "network/QtHttpClient.h"

// The food truck.
class FoodTruckManager : public QtHttpClient {};
