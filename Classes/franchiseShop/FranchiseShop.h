#pragma once

#include "delivery/MapBalloon.h"
#include "engine/node/Sprite.h"
#include "shop/MapThing.h"
#include "user/Upgradable.h"

class Shop;

// The clubhouse on the promenade. It is broken at level 0, and repairing it is its only upgrade. It has its
// owner's skin and, while they are in a club, the club's sign.
class FranchiseShop : public MapThing, public Upgradable {
 public:
  explicit FranchiseShop(Shop* firstFloor);

  // --- Its repair ---
  UpgradeItem getUpgradeItem() const override;
  const UpgradeInfo* getLevelInfo(int level) const override;
  std::string getUpgradeName() const override;
  void setUpgrade(int delay) override;
  int getSp(int floor) const override;
  std::string getPicture(int level) const;
  int skin() const;

  // --- On the map ---
  void draw() override;
  void process() override;
  // The owner has put on another one.
  void changeSkin() { drawShop(); }
  void shopClicked();
  void popupUpgrade();  // sells its repair, or the rest of the time
  engine::Vec2 getScreenPlace() const;
  bool shopTouchBegan(const engine::Touch& touch) override;

 private:
  bool isClubhouse() const;  // repaired, and its owner is in a club
  void drawShop();
  void createBalloon();
  // And the button of the sales missions, which only a club has.
  void drawSign();
  bool touches() const;
  void showPress(bool on) override;
  void tapped() override { shopClicked(); }

  engine::Weak<Shop> m_shop;
  engine::Weak<engine::Sprite> m_building;
  bool m_showsClub = false;
  engine::Weak<MapBalloon> m_balloon;
};
