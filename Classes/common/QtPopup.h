#pragma once

#include <string_view>

#include "common/IQtPopup.h"
#include "common/QtLayer.h"
#include "engine/base/Listener.h"

namespace engine {
class Label;
}

enum QtPopupType {
  POPUP_CONFIRM = 0,
  POPUP_YES_NO = 1,
  POPUP_FINISH_NOW = 2,
  POPUP_RETRY_EXIT = 3,
  POPUP_GRADE_TEST_1 = 4,
  POPUP_GRADE_TEST_2 = 5,
  POPUP_GRADE_TEST_3 = 6,
  POPUP_GRADE_TEST_4 = 7,
  POPUP_GRADE_TEST_5 = 8,
  POPUP_STORAGE_OR_BUY = 9,
  POPUP_BUY_OR_REMOVE = 10,
  POPUP_VIEW_AD = 11,
};

// The game's one alert: a message above one or two buttons. Only Kelpmoor::showAlert and showError open it.
class QtPopup : public QtLayer {
 public:
  bool init();

  // Hears one button press, then is forgotten, so that a quick second press does nothing.
  void setHandler(engine::Listener<IQtPopup> handler) { m_handler = handler; }
  void setString(std::string_view text);
  void setType(QtPopupType type);
  void addPopup(engine::Node* layer);
  // Shows the tutorial's finger on the confirm button.
  void setTutorialPointer();

  void confirmClicked(engine::Object* sender, engine::ButtonEvent event);
  void cancelClicked(engine::Object* sender, engine::ButtonEvent event);
  void closeClicked(engine::Object* sender, engine::ButtonEvent event);
  void backKeyClicked() override;

 private:
  engine::Listener<IQtPopup> takeHandler();

  engine::Listener<IQtPopup> m_handler;
  engine::Weak<engine::Layer> m_layerIcon;
  engine::Weak<engine::Label> m_ttf;
  engine::Weak<engine::Label> m_labelConfirm;
  engine::Weak<engine::Label> m_labelCancel;
  engine::Weak<engine::Button> m_btnConfirm;
  engine::Weak<engine::Button> m_btnCancel;
  engine::Weak<engine::Button> m_btnClose;
  QtPopupType m_type = POPUP_CONFIRM;
};
