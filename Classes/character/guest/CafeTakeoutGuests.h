#pragma once

#include "character/guest/TakeoutGuests.h"

class CafeManager;

// Takeout guests of the second floor. The server keeps what they want: whoever leaves has told it already
// what the next one will order.
class CafeTakeoutGuests : public TakeoutGuests {
 public:
  using TakeoutGuests::TakeoutGuests;

  void setOrderInfo(int /*oven*/) override {}
  int portionsOf(int oven) const override;
  void done(int oven) override;

  int event() const override;
  void drawExtras(int oven, TakeoutReward& reward) const override;
  Request* confirm(int oven, const TakeoutReward& reward, bool outOfStorage) const override;
  Request* decline(int oven) const override;

 protected:
  int orderedDish(int oven) const override;
  double& lastLeft(int oven) override;
  // The record's times are already by the server's clock.
  void resume(int /*oven*/) override {}

 private:
  CafeManager& record() const;
};
