#pragma once

#include "common/Popup.h"

class UserInfo;

// Shows whose account the code has found, which then takes the place of the one that is played here.
class AccountImport : public Popup {
 public:
  bool init(const std::string& code);

 private:
  void confirmClicked();
  void onAccountImportCompleted();
  void restartGame();

  std::string m_code;
  engine::Ref<UserInfo> m_account;
};
