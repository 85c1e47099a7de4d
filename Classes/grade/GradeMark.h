#pragma once

#include "engine/node/Scene.h"

// The badge of a restaurant grade.
class GradeMark : public engine::Layer {
 public:
  bool init(int grade);
};
