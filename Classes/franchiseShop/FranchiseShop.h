#pragma once

#include "engine/node/Scene.h"
#include "user/Upgradable.h"

// The building of the player's club. It is broken at level 0.
class FranchiseShop : public engine::Layer, public Upgradable {};
