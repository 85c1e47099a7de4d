#pragma once

#include "engine/base/Object.h"

// The kitchen's recipes.
class CookBookInfoManager : public engine::Object {};
