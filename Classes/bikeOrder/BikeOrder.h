#pragma once

#include "delivery/RoadVehicle.h"

class FoodInfo;

// The delivery bike of the first floor. Customers order certain dishes; the next order hangs on its board.
class BikeOrder : public RoadVehicle {
 public:
  explicit BikeOrder(Shop* shop);

  // Portions of the dish that the order on the board asks for.
  int checkFood(const FoodInfo* food) const;
  // The next customer's order is drawn and stored.
  void bikeOrderSet();

  Trip getTrip() const override;
  std::int64_t getDeliverySeconds(int level) const override;
  const CourierWords& getWords() const override;
  UpgradeItem getUpgradeItem() const override;
  const UpgradeInfo* getLevelInfo(int level) const override;

 private:
  void setTrip(const Trip& trip) override;
  bool isOpen() const override;
  void vehicleClicked() override;
  void openOrder() override;
  Request* requestReturn(int viroru) const override;
  Request* requestPayment() const override;
  void paid() override;
  void bought() override { bikeOrderSet(); }
  float getSpeed() const override { return 2.0F * static_cast<float>(upgradeLevel); }
  const char* getSound() const override { return "bike"; }
  std::pair<std::string, float> getTravelIcon() const override;
};
