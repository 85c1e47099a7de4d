#pragma once

#include "network/QtHttpClient.h"

// Asks for the number of a new restaurant.
class ShopNameManager : public QtHttpClient {};
