#pragma once

#include "engine/node/Scene.h"
#include "user/Upgradable.h"

// The house where dishes are given away. It is broken at level 0.
class FoodBank : public engine::Layer, public Upgradable {};
