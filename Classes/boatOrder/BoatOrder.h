#pragma once

#include "engine/node/Scene.h"
#include "user/Upgradable.h"

// The dock, and the boat that visits it.
class BoatOrder : public engine::Layer, public Upgradable {};
