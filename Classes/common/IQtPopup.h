#pragma once

#include "engine/input/Button.h"

// Answers a popup's buttons. Closing it (the corner button or the back key) counts as cancelling unless a
// handler says otherwise.
class IQtPopup {
 public:
  virtual ~IQtPopup() = default;
  virtual void confirmClicked(engine::Object* sender, engine::ButtonEvent event) = 0;
  virtual void cancelClicked(engine::Object* sender, engine::ButtonEvent event) = 0;
  virtual void closeClicked(engine::Object* sender, engine::ButtonEvent event) {
    cancelClicked(sender, event);
  }
};
