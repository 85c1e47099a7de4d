#pragma once

#include "network/QtHttpClient.h"

// The second floor's pantry.
class PantryManager : public QtHttpClient {};
