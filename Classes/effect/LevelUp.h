#pragma once

#include "common/QtEffect.h"

// Celebrates a new level: of the restaurant (kind 0), social (1) or of the food bank (2). It goes by itself.
class LevelUp : public QtEffect {
 public:
  bool init(int kind);
};
