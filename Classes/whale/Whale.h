#pragma once

#include "engine/base/Object.h"

// A visiting whale.
class Whale : public engine::Object {
 public:
  void process() {}
};
