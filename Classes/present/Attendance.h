#pragma once

#include "common/IShowsOffers.h"
#include "common/Popup.h"

// The calendar of 28 days, each with a present that lies in the mailbox, and a stamp on those that were
// there.
class Attendance : public Popup, public IShowsOffers {
 public:
  bool init();
  void closeClicked() override;
  void offersChanged() override { drawDays(); }

 private:
  void drawDays() const;
  void drawDay(int day) const;
};
