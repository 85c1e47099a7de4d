#pragma once

#include "user/Upgradable.h"

// A shelf of the ingredient store.
class FoodStoreShelfInfo : public Upgradable {};
