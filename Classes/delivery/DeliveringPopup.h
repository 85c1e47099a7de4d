#pragma once

#include "common/Popup.h"

class Courier;

// A vehicle is on its way: what it will bring, when, and what it costs to have it now. It closes when the
// vehicle comes back.
class DeliveringPopup : public Popup {
 public:
  bool init(Courier* courier);
  void process() override;

 private:
  void cashClicked();

  engine::Weak<Courier> m_courier;
  int m_left = -1;  // as shown, with its price
  int m_price = 0;
};
