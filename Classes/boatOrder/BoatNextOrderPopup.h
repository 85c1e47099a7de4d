#pragma once

#include <vector>

#include "common/Popup.h"

class BoatOrder;

// What the next boat wants, so that it can be cooked until then, and what it costs to have the boat here now.
// It closes when the boat comes.
class BoatNextOrderPopup : public Popup {
 public:
  bool init(BoatOrder* boat);
  void process() override;

 private:
  void drawFood(int row) const;
  void drawStock();
  void cashClicked();

  engine::Weak<BoatOrder> m_boat;
  std::vector<int> m_stock;  // as shown
  int m_left = -1;           // as shown, with its price
  int m_price = 0;
};
