#pragma once

#include "common/Popup.h"

// Whether the club's next mission, or its next sales mission, starts by itself.
class FrMissionSetting : public Popup {
 public:
  enum Kind { MISSIONS, SALES_MISSIONS };
  bool init(Kind kind);

 private:
  int& setting() const;
  void check3Clicked();
  void confirmClicked();
  void onSettingCompleted();

  Kind m_kind = MISSIONS;
  bool m_autoStart = false;
};
