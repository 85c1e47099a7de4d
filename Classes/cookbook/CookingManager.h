#pragma once

#include "network/QtHttpClient.h"

// Cooking in the kitchen.
class CookingManager : public QtHttpClient {};
