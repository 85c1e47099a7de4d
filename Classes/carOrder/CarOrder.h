#pragma once

#include "engine/node/Scene.h"
#include "user/Upgradable.h"

// The electric car that delivers for the second floor.
class CarOrder : public engine::Layer, public Upgradable {};
