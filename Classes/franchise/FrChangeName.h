#pragma once

#include "common/Popup.h"

class FrEditor;

// The CEO gives the club another name, for gold.
class FrChangeName : public Popup {
 public:
  bool init(FrEditor* editor);

 private:
  void confirmClicked();
  void onFrChangeNameCompleted();

  engine::Weak<FrEditor> m_editor;
  std::string m_newName;
};
