#pragma once

#include "common/Popup.h"

// The calendar of 28 days, each with a present that lies in the mailbox, and a stamp on those that were
// there.
class Attendance : public Popup {
 public:
  bool init();
  void closeClicked() override;

 private:
  void drawDay(int day) const;
};
