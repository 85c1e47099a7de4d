#pragma once

#include "delivery/PackedOrder.h"
#include "delivery/RoadVehicle.h"

// The electric car of the second floor. It stands in the street below and delivers whatever the player packs
// into its boxes.
class CarOrder : public RoadVehicle, public PackedOrder {
 public:
  explicit CarOrder(Shop* shop);

  // The cafe has what it takes to sell with a car.
  bool isOpen() const override;

  Trip getTrip() const override;
  std::int64_t getDeliverySeconds(int level) const override;
  int getCapacity(int level) const override;
  const CourierWords& getWords() const override;
  UpgradeItem getUpgradeItem() const override;
  const UpgradeInfo* getLevelInfo(int level) const override;

  // --- Its order ---
  std::vector<Box> getBoxes() const override;
  int getRoom() const override { return getCapacity(upgradeLevel); }
  std::span<const Words> getCustomers() const override;
  int getBonus() const override;
  Find drawFind() const override;
  Action getAction() const override { return Action::SEND_CAR; }
  Request* requestBox(int box, bool usedStorage) const override;
  Request* requestStart(const Find& find, int bonus, std::int64_t end) const override;

 private:
  bool isKnown() const override;
  void setTrip(const Trip& trip) override;
  void vehicleClicked() override;
  void openOrder() override;
  Request* requestReturn(int viroru) const override;
  Request* requestPayment() const override;
  void paid() override;
  int getFloor() const override { return 1; }
  int& getCustomerNumber() const override;
  float getSpeed() const override;
  const char* getSound() const override { return "car"; }
  std::pair<std::string, float> getTravelIcon() const override;
};
