#pragma once

#include "common/Popup.h"

class Request;

// Base of the popups of an animal that the player waits for. Its lower part tells how long that takes and
// offers to have it at once, for a price that falls with the time; then there is only a way out.
class AnimalPopup : public Popup {
 public:
  void process() override;

 protected:
  // The layout includes "character_new/05pet/wait" and adds its own things.
  bool read(std::string_view layout);

  // --- What is waited for ---
  virtual double secondsLeft() const = 0;
  virtual int priceOf(int seconds) const = 0;
  virtual std::string questionFor(int price) const = 0;
  virtual Request* payFor(int price) const = 0;
  // It has been paid for.
  virtual void bringNow() = 0;
  // What the player is told when it is there.
  virtual std::string arrival() const = 0;

 private:
  void cashClicked();
  void onPaid();
  void drawWait();
  void drawThere();

  bool m_isThere = false;
  int m_seconds = -1;  // as shown, with their price
  int m_price = 0;
};
