#pragma once

#include "common/QtLayer.h"

// The first scene of every run and of every restart.
class Title : public engine::Layer {
 public:
  static engine::Scene* scene();
};
