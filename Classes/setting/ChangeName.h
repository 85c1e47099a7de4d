#pragma once

#include <string>

#include "common/Popup.h"

class ProfilePage;

// Asks for another name for the manager, which has a price.
class ChangeName : public Popup {
 public:
  bool init(ProfilePage* page);

 private:
  void confirmClicked();
  void onChangeNameCompleted();

  engine::Weak<ProfilePage> m_page;
  std::string m_newName;
};
