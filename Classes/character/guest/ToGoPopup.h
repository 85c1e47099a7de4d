#pragma once

#include "common/IShowsOffers.h"
#include "common/Popup.h"

class ToGoGuestInfo;

// A takeout guest asks for their order. The player hands it over, refuses, or lets them wait.
class ToGoPopup : public Popup, public IShowsOffers {
 public:
  bool init(ToGoGuestInfo* guest);
  void process() override;
  void offersChanged() override { drawPrice(); }
  // They wait.
  void closeClicked() override;
  ToGoGuestInfo* guest() const { return m_guest; }

 private:
  void confirmClicked();
  void declineClicked();
  void drawPrice() const;

  engine::Ref<ToGoGuestInfo> m_guest;
  int m_held = -1;  // portions that the restaurant has, as they were drawn last
};
