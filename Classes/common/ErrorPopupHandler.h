#pragma once

#include "common/IQtPopup.h"

// What follows an error popup: some result codes end the application, any other restarts the game.
class ErrorPopupHandler : public engine::Object, public IQtPopup {
 public:
  explicit ErrorPopupHandler(int code) : m_code(code) {}

  void confirmClicked(engine::Object* sender, engine::ButtonEvent event) override;
  void cancelClicked(engine::Object* sender, engine::ButtonEvent event) override;

 private:
  const int m_code;
};
