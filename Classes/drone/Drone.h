#pragma once

#include "delivery/Courier.h"
#include "delivery/PackedOrder.h"

// The drone on its pad beside the sea. It is broken at first. It climbs, flies across the map, and delivers
// whatever the player packs into its boxes.
class Drone : public Courier, public PackedOrder {
 public:
  explicit Drone(Shop* shop);

  // Shows whether the parts for the next level are there.
  void drawUpgradeIcon();

  Trip getTrip() const override;
  std::int64_t getDeliverySeconds(int level) const override;
  int getCapacity(int level) const override;
  const CourierWords& getWords() const override;
  std::string getPicture(int level, bool onItsWay) const override;
  engine::Vec2 getPlace() const override;
  UpgradeItem getUpgradeItem() const override;
  const UpgradeInfo* getLevelInfo(int level) const override;
  std::vector<rules::Amount> getUpgradePrice() const override;

  void draw() override;

  // --- Its order ---
  std::vector<Box> getBoxes() const override;
  int getRoom() const override { return getCapacity(upgradeLevel); }
  std::span<const Words> getCustomers() const override;
  Find drawFind() const override;
  Action getAction() const override { return Action::SEND_DRONE; }
  Request* requestBox(int box, bool usedStorage) const override;
  Request* requestStart(const Find& find, int bonus, std::int64_t end) const override;

 private:
  void setTrip(const Trip& trip) override;
  bool isOpen() const override;
  void vehicleClicked() override;
  void openOrder() override;
  Request* requestReturn(int viroru) const override;
  Request* requestPayment() const override;
  void paid() override { beginNext(); }
  int& getCustomerNumber() const override;
  const char* getSound() const override { return "drone"; }
  std::pair<std::string, float> getTravelIcon() const override;
  engine::Vec2 getTill() const override { return getPlace(); }

  // --- On the map ---
  void drawParked() override;
  void startMoving() override;
  void move() override;
  std::vector<Target> getTargets() const override;
  void flyAway(float speed);
  void flyHome(float speed);
  void placeFlying();

  engine::Weak<engine::Node> m_balloonPlace;
  engine::Weak<engine::Sprite> m_parked, m_flying;
  engine::Weak<engine::Node> m_upgradeIcon;
  engine::Vec2 m_position;
  float m_altitude = 0;
};
