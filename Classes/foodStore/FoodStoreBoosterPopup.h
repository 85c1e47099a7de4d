#pragma once

#include "common/Popup.h"
#include "foodStore/FoodStoreManager.h"

// The store's booster: every shelf is full for a quarter of an hour. It is free once a day, and for diamonds
// before that.
class FoodStoreBoosterPopup : public Popup {
 public:
  bool init();
  // Closes when the booster is over.
  void process() override;

 private:
  void setStatus();
  void drawTimer();
  void confirmClicked();
  Request* request(int diamonds);

  FoodStoreManager::Booster m_shown{};
  int m_seconds = -1;
  int m_price = 0;                          // as shown
  engine::Weak<engine::Object> m_question;  // whether to pay that
};
