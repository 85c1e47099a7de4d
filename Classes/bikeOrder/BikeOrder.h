#pragma once

#include "engine/node/Scene.h"
#include "user/Upgradable.h"

// The delivery bike of the first floor.
class BikeOrder : public engine::Layer, public Upgradable {};
