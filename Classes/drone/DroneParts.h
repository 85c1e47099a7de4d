#pragma once

#include "parts/BuyParts.h"
#include "parts/PartsPopup.h"

// Of which the drone's levels are built.
const PartTrade& droneParts();
// What the next level lacks.
MissingParts missingForDrone(int needed);

// Sells them one by one, each day some for gold.
class DroneBuyParts : public BuyParts {
 public:
  bool init(int kind, engine::Callback<> bought);
  void process() override;

 private:
  void drawNumber() override;
  Request* request(rules::Good currency) override;
  void paid(rules::Good currency) override;
  void goldClicked();
  int& boughtToday() const;

  int m_left = -1;  // seconds of the day, as shown
  int m_today = 0;  // bought, as shown
};
