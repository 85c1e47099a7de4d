#pragma once

#include "common/Popup.h"

class AmountPicker;

// The player says how many pieces of a thing to sell, as often as there are some left.
class StorageSale : public Popup {
 public:
  // `chosen` hears how many.
  bool init(const std::string& name, engine::Callback<int> chosen);
  // So many are there, of which that card shows what they are. Without any it closes.
  void offer(engine::Node* card, int stored);

 private:
  void confirmClicked();

  engine::Callback<int> m_chosen;
  engine::Weak<AmountPicker> m_amount;
};
