#pragma once

#include "engine/base/Object.h"

// The second floor's tutorial.
class CafeTutorialManager : public engine::Object {};
