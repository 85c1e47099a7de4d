#pragma once

#include "common/Popup.h"
#include "engine/input/EditBox.h"

class EventItemInfo2;

// The player types a coupon's code, and has its reward when the server accepts it.
class CouponPopup : public Popup, public engine::EditDelegate {
 public:
  bool init(EventItemInfo2* row);
  void textChanged(engine::EditBox* edit, const std::string& text) override;

  // As codes are compared: without spaces, in small letters. Letters beyond A to Z stay.
  static std::string codeOf(std::string typed);

 private:
  void confirmClicked();
  void onCheckCouponCompleted();
  void onGetRewardCompleted();

  engine::Ref<EventItemInfo2> m_row;
};
