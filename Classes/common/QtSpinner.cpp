#include "common/QtSpinner.h"

#include "engine/node/Layout.h"

bool QtSpinner::init() {
  QtLayer::init();
  addLayout(engine::readLayout("ccb/spinner.ccbi"));
  setEventListener(true);
  return true;
}
