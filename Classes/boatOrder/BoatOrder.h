#pragma once

#include "delivery/MapBalloon.h"
#include "engine/node/Sprite.h"
#include "shop/MapThing.h"
#include "user/Upgradable.h"

class FoodInfo;
class Request;
class Shop;
struct BoatVisit;

// The dock, and the boat that visits it: it comes by the server's clock, waits for an order of dishes, and
// leaves when all are loaded or its time is up. Then the next one is ordered.
//
// Level 1 repairs the dock, and the next ones are the boat's.
class BoatOrder : public MapThing, public Upgradable {
 public:
  explicit BoatOrder(Shop* shop);

  // --- Its visits ---
  enum State { AWAY, ARRIVING, DOCKED, LEAVING };
  State getState() const { return m_state; }
  // Seconds; below 0 when the time is up.
  int getArrivalRemain() const;
  int getDepartureRemain() const;
  // The dish of a row; none while there is no order.
  const FoodInfo* getFoodInfo(int row) const;
  // Portions of the dish that are still to be loaded.
  int checkFood(const FoodInfo* food) const;
  // The server has told the present visit, if there is one.
  void onGetBoatOrderInfoCompleted();
  // The player has paid for that: it is there now.
  void getBoat();
  // All is loaded: the next order is stored, and the boat leaves.
  void orderCompleted();

  // --- Its levels ---
  // The player has all parts for the next one; one more of a kind would be of use.
  bool checkItem() const;
  bool needsItem(int kind) const;
  UpgradeItem getUpgradeItem() const override;
  const UpgradeInfo* getLevelInfo(int level) const override;
  std::vector<rules::Amount> getUpgradePrice() const override;
  std::string getUpgradeName() const override;
  void setUpgrade(int delay) override;
  static std::string pictureOf(int level);
  static std::string dockPictureOf(int level);

  // --- On the map ---
  void draw() override;
  void drawBackground() override;
  void process() override;
  int getSp(int floor) const override;
  // What comes next: to repair the dock, an order to fill or to wait for.
  void balloonClicked();
  bool shopTouchBegan(const engine::Touch& touch) override;

 private:
  static BoatVisit& visit();
  void getBoatOrderInfo(float);
  void visitTold(const Request& answer);
  bool setBoatOrderInfo(bool playerWaits);
  void orderTold(const Request& answer);
  void boatEntering();
  void boatLeaving();
  void sail();

  void processBalloons();
  void changeDock();
  void drawBoat();
  void drawIcon();
  engine::Vec2 berth() const;
  void dockClicked();
  void showPress(bool on) override;
  void tapped() override;

  engine::Weak<Shop> m_shop;
  engine::Weak<engine::Sprite> m_dock, m_bricks, m_boat;
  engine::Weak<MapBalloon> m_balloon;         // of the orders, and of the repair
  engine::Weak<MapBalloon> m_upgradeBalloon;  // of the boat's next level
  State m_state = AWAY;
  bool m_isTold = false;  // the server has been asked for the present visit
  engine::Vec2 m_way;     // from its place at the dock
  engine::Weak<engine::Sprite> m_pressed;
};
