#pragma once

#include "common/QtLayer.h"
#include "engine/input/Button.h"

class OvenDeco;

// The recipes of an oven's chef, and what cooks in it. It can't be opened yet.
class CookBook : public QtLayer {
 public:
  bool init(OvenDeco* /*oven*/) { return false; }
  void closeClicked(engine::Object* = nullptr, engine::ButtonEvent = engine::ButtonEvent::ReleaseInside) {}
  void process() {}
};
