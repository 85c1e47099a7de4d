#pragma once

#include "engine/node/Scene.h"
#include "engine/node/Sprite.h"
#include "shop/MapThing.h"
#include "user/Upgradable.h"

class Shop;

// The way up to the second floor. It is broken at level 0, and repairing it is its only upgrade. Then the
// cafe opens.
class Stair : public MapThing, public Upgradable {
 public:
  explicit Stair(Shop* firstFloor);

  void draw() override;
  void resetPosition() override;
  void process() override;

  // The lower left corner of its picture, on the first floor's map: behind the last tile.
  static engine::Vec2 positionBeside(const Shop& firstFloor);

  // The map moves to it.
  void bringIntoView() const;

  // The player goes up or down, or wants to have it repaired.
  void stairClicked();
  void switchFloors();
  // To what is meant on the first floor.
  void goDown();

  // --- Its repair ---
  UpgradeItem getUpgradeItem() const override;
  const UpgradeInfo* getLevelInfo(int level) const override;
  std::string getUpgradeName() const override;
  void setUpgrade(int delay) override;

  // --- Touches: only a broken one is reached on the map ---
  bool shopTouchBegan(const engine::Touch& touch) override;

 private:
  engine::Vec2 position() const { return positionBeside(*m_shop); }
  bool touches() const;
  void showPress(bool on) override;
  void tapped() override { stairClicked(); }
  void openBalloon();
  void balloonClicked() { stairClicked(); }
  void showFloor(const Shop& floor, const Shop& before) const;
  void offerRepair();
  void onGetCafeInfoCompleted();

  engine::Weak<Shop> m_shop;
  engine::Weak<engine::Sprite> m_picture;
  engine::Weak<engine::Node> m_balloon;
  engine::Weak<engine::Layer> m_layerTimer, m_layerTimerNumber;
  engine::Weak<engine::Sprite> m_sprGauge;
};
