#pragma once

#include "cookbook/StoveBubble.h"

class FoodTruck;

// The bubble beside the truck. What is on sale there can be sold at once.
class TruckCookingInfoPopup : public StoveBubble {
 public:
  bool init(FoodTruck* truck);

 private:
  void readyClicked() override;
  void menuClicked() override;
  std::string lossQuestion() const override;

  engine::Ref<FoodTruck> m_truck;
};
