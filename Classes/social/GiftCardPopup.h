#pragma once

#include "common/Popup.h"

class AmountPicker;
class FriendActs;

// The player chooses how many gift cards to give to whom they visit.
class GiftCardPopup : public Popup {
 public:
  bool init(FriendActs* acts, const std::string& receiver);

 private:
  void confirmClicked();
  void give();

  engine::Weak<FriendActs> m_acts;
  engine::Weak<AmountPicker> m_amount;
  std::string m_receiver;
};
