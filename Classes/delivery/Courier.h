#pragma once

#include "delivery/MapBalloon.h"
#include "engine/node/Sprite.h"
#include "parts/PartTrade.h"
#include "shop/MapThing.h"
#include "user/SaveReason.h"
#include "user/Upgradable.h"

class Request;
class Shop;
enum MapNews : int;

// How a vehicle and its popups speak.
struct CourierWords {
  // Its upgrades: {} is the next level; in questions the price, and {1} the level.
  Words buy;
  Words upgrade;
  Words complete;
  Words buyQuestion;
  Words upgradeQuestion;
  // Its deliveries: {} is the price.
  Words delivering;
  Words finishNow;
  Words upgradeLater;
  Words finishQuestion;
  SaveReason saveReason;  // of the save before an upgrade
  MapNews arrives;
  const char* balloon;  // its name
};

// What takes dishes to customers and comes back with the money: the bike, the electric car, the drone. It
// stands at its place with a balloon, of which a tap does what comes next: fill an order, look how far the
// delivery is, take the money.
//
// A kind of courier says what its owner's record knows of the trip, what it asks the server, and how it
// moves.
class Courier : public MapThing, public Upgradable {
 public:
  enum State { AWAY, ARRIVING, LEAVING, PARKED };
  struct Trip {
    double end = 0;  // server clock
    int gold = 0;    // what the customer pays; 0 once the player has it
    int bonus = 0;   // percent on top, from an event that ran when it left
  };

  Courier(Shop* shop, FrameOrder frame, TouchOrder touch);

  State getState() const { return m_state; }
  virtual Trip getTrip() const = 0;
  virtual std::int64_t getDeliverySeconds(int level) const = 0;
  int getSecondsLeft() const;  // below 0 when it has been back for a while
  // When it would be back if it left now.
  std::int64_t getEndTime() const;
  // The payment with what an event adds.
  static int getTip(const Trip& trip) { return trip.gold * trip.bonus / 100; }

  virtual const CourierWords& getWords() const = 0;
  virtual std::string getPicture(int level, bool onItsWay) const = 0;

  virtual engine::Vec2 getPlace() const = 0;  // where it parks

  // The server has taken the order: it leaves, for that payment.
  void depart(int gold, int bonus);
  // Has it back now for what was shown.
  void finishNow(int viroru);

  // What comes next for it: to be bought, an order, a look at the trip, or the payment.
  void balloonClicked();

  void setUpgrade(int delay) override;
  int getSp(int floor) const override;

  void draw() override;
  void process() override;
  bool shopTouchBegan(const engine::Touch& touch) override;

 protected:
  // --- What the kind of courier says ---
  // The record has arrived that tells of its trip. Until then it isn't seen.
  virtual bool isKnown() const { return true; }
  virtual void setTrip(const Trip& trip) = 0;
  // The player can have it; asked as long as there is none.
  virtual bool isOpen() const = 0;
  virtual int getFloor() const { return 0; }  // whose reputation it raises
  // Sells its next level, or tells what is missing for that.
  virtual void vehicleClicked();
  // The player has just got it.
  virtual void bought() {}
  virtual void openOrder() = 0;
  virtual Request* requestReturn(int viroru) const = 0;
  virtual Request* requestPayment() const = 0;
  // The player has the payment, and the next customer waits.
  virtual void paid() = 0;
  // How it looks on the map. A move calls `arrived` and `left`.
  virtual void drawParked() = 0;
  // What a tap reaches: the vehicle, and perhaps a board with its orders.
  struct Target {
    engine::Sprite* picture;
    engine::Vec2 place;  // of its middle
    bool isVehicle;
  };
  virtual std::vector<Target> getTargets() const = 0;
  virtual void startMoving() = 0;
  virtual void move() = 0;
  virtual const char* getSound() const = 0;
  // The icon of an order, of money and of the vehicle on its way.
  virtual std::pair<std::string, float> getTravelIcon() const = 0;

  void arrived();
  void left();
  void openBalloon(engine::Node* parent, engine::Vec2 place);
  void drawIcon();
  // Whoever pays, pays there.
  virtual engine::Vec2 getTill() const = 0;
  Shop* shop() const;
  bool isBusy() const;

 private:
  void comeIntoSight();
  void showPress(bool on) override;
  void tapped() override { m_isVehiclePressed ? vehicleClicked() : balloonClicked(); }
  void comeBack();
  void collect();
  void addReputation(int points, int delay);

  engine::Weak<Shop> m_shop;
  engine::Weak<MapBalloon> m_balloon;
  State m_state = AWAY;
  bool m_isSeen = false;
  engine::Weak<engine::Sprite> m_pressed;
  bool m_isVehiclePressed = false;
};
