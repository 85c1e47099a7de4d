#pragma once

#include "common/Popup.h"
#include "rules/Goods.h"

// One thing for a video: the offer, or what the player has got for it.
class VideoAdPopup2 : public Popup {
 public:
  enum Mode { OFFER, RECEIVED };
  bool init(Mode mode, rules::Good good);
  void closeClicked() override;

 private:
  void confirmClicked();

  Mode m_mode = OFFER;
  rules::Good m_good = rules::NOTHING;
};
