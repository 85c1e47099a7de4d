#pragma once

#include <string_view>

#include "common/IQtPopup.h"
#include "common/Popup.h"
#include "engine/base/Listener.h"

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
class QtPopup : public Popup {
 public:
  bool init();

  // Hears one button press, then is forgotten, so that a quick second press does nothing.
  void setHandler(engine::Listener<IQtPopup> handler) { m_handler = handler; }
  void setString(std::string_view text);
  void setType(QtPopupType type);
  // Above everything else.
  void show(engine::Node* over) override;
  // The screen below goes on: what is no longer offered there isn't asked any more.
  void process() override;
  // What a step asks to buy is bought. Any other question is none of the tutorial's.
  HandPlace taught() override;
  HandPlace wayOut() override;

  void confirmClicked() { answer(&IQtPopup::confirmClicked); }
  void cancelClicked() { answer(&IQtPopup::cancelClicked); }
  void closeClicked() override { answer(&IQtPopup::closeClicked); }

 private:
  HandPlace pointAt(const char* name) const;

  QtPopupType m_type = POPUP_CONFIRM;
  void answer(void (IQtPopup::*press)(engine::Object*, engine::ButtonEvent));

  engine::Listener<IQtPopup> m_handler;
  // What was pressed for the question. None, where the answer to another one has led to it.
  engine::Weak<engine::Node> m_button;
  bool m_hasButton = false;
  bool m_isOnWay = false;  // the tutorial's hand has pointed to that button, and goes on with "Yes"
};
