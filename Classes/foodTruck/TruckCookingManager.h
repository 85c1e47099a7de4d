#pragma once

#include "network/QtHttpClient.h"

// Cooking in the food truck.
class TruckCookingManager : public QtHttpClient {};
