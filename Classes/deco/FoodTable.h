#pragma once

#include "engine/base/Object.h"

// Where cooked food waits for guests.
class FoodTable : public engine::Object {};
