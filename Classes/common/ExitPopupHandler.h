#pragma once

#include "common/IQtPopup.h"

// Answers "Do you want to quit the game?": Yes saves what was earned first.
class ExitPopupHandler : public engine::Object, public IQtPopup {
 public:
  void confirmClicked(engine::Object* sender, engine::ButtonEvent event) override;
  void cancelClicked(engine::Object*, engine::ButtonEvent) override {}
};
