#include "common/QtSpinner.h"

#include "engine/Host.h"
#include "engine/input/Input.h"
#include "engine/node/Layout.h"

bool QtSpinner::init() {
  QtLayer::init();
  addLayout(engine::readLayout("ccb/spinner.ccbi"));
  listen({.mode = engine::Touches::Single, .swallows = true, .isPassing = true});
  // Whoever has pressed something waits for it. Another finger may still hold a button down there.
  engine::Input& input = engine::host().input();
  if (input.pressed()) input.dropFingers();
  return true;
}
