#pragma once

#include <array>

#include "delivery/FoodChoice.h"
#include "delivery/MapBalloon.h"
#include "engine/node/Sprite.h"
#include "shop/MapThing.h"
#include "user/Upgradable.h"

class Shop;
class UserInfo;

// The house on the promenade where dishes are given away. It is broken at level 0, and repairing it is its
// only upgrade. What it has learned by donations is its owner's, see UserInfo.
class FoodBank : public MapThing, public Upgradable {
 public:
  explicit FoodBank(Shop* firstFloor);

  // --- The places to which it gives, from 0 on ---
  bool isUnlocked(int place) const;
  int getSecondsLeft(int place) const;  // until the place takes the next donation
  bool takesDonation(int place) const { return isUnlocked(place) && getSecondsLeft(place) == 0; }
  bool checkOpen() const;  // any of them does
  // That long from now on.
  void setWait(int place, std::int64_t seconds) const;
  // How the player has sorted a floor's dishes, and where they have left the list.
  FoodChoice* getFoods(int floor) const { return m_foods.at(floor); }

  // --- Its repair ---
  UpgradeItem getUpgradeItem() const override;
  const UpgradeInfo* getLevelInfo(int level) const override;
  std::string getUpgradeName() const override;
  void setUpgrade(int delay) override;
  int getSp(int floor) const override;
  std::string getPicture(int level) const;

  // --- On the map ---
  void draw() override;
  void process() override;
  void foodBankClicked();
  bool shopTouchBegan(const engine::Touch& touch) override;

 private:
  void createBalloon();
  void changeShop();
  void drawSign();
  void showPress(bool on) override;
  void tapped() override { foodBankClicked(); }

  engine::Weak<Shop> m_shop;
  engine::Ref<UserInfo> m_owner;
  std::array<engine::Ref<FoodChoice>, 2> m_foods;
  engine::Weak<engine::Sprite> m_building, m_sign;
  bool m_saysOpen = false;
  engine::Weak<MapBalloon> m_balloon;
};
