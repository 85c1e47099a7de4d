#pragma once

#include "character/CharacterInfo.h"
#include "character/NoWay.h"

class CashierDeco;

// The cashier of a counter. Guests queue for the one with the fewest others.
class CashierInfo : public CharacterInfo {
 public:
  CashierInfo() : CharacterInfo(KIND_CASHIER) { gender = FEMALE; }
  ~CashierInfo() override;

  engine::Weak<CashierDeco> counter;

  // Puts them behind their counter, or moves them there when it has moved.
  void drawCashier();
  void process() override;

  enum Status { IDLE = 0, BUSY = 1 };  // with one guest at a time
  void addGuest() { ++m_guestCnt; }
  void subGuest() { --m_guestCnt; }
  int getGuestCnt() const { return m_guestCnt; }
  void forgetGuests() {
    m_guestCnt = 0;
    status = IDLE;
    if (m_noWay) m_noWay->hide();
  }

  // A guest leaves, as there is no way to a seat or to pay.
  void setNoWay();

  // A guest pays: a look at the till, its sound, and thanks.
  void setCalc();
  void playCalc() const;
  void playEffect() const;

  void characterClicked() override;
  void showCharacterInfo(bool show) override;

 private:
  void tellNoWay();

  int m_guestCnt = 0;  // on their way to the counter, or waiting there
  engine::Weak<NoWay> m_noWay;
};
