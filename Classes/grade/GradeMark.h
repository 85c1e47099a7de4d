#pragma once

#include "engine/node/Scene.h"

// The badge of a restaurant grade, around its own origin: the picture of the tier and a star for each grade
// within it.
class GradeMark : public engine::Layer {
 public:
  bool init(int grade, bool withStars = true);
};
