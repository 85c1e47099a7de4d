#pragma once

#include "engine/node/Scene.h"
#include "user/Upgradable.h"

// The delivery drone and its pad.
class Drone : public engine::Layer, public Upgradable {};
