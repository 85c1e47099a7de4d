#pragma once

#include "engine/base/Object.h"

// The food truck's recipes.
class TruckCookBookInfoManager : public engine::Object {};
