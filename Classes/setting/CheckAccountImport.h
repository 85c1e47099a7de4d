#pragma once

#include "common/Popup.h"

// Asks for the code with which another edition of the game gives an account away.
class CheckAccountImport : public Popup {
 public:
  bool init();

 private:
  void confirmClicked();
  void onCheckAccountImportCompleted();

  std::string m_code;
};
