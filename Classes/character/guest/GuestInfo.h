#pragma once

#include <string>
#include <string_view>

#include "character/MovingCharacter.h"
#include "cookbook/FoodInfo.h"
#include "deco/ChairInfo.h"

class CashierDeco;
class MapBalloon;

// A guest. They come along the street, eat, pay and leave; at the end of the street they turn into somebody
// else, who makes the next visit. Who isn't served in time leaves angry. Those of the second floor climb the
// stair.
class GuestInfo : public MovingCharacter {
 public:
  GuestInfo(Shop* restaurant, int number);
  ~GuestInfo() override;

  // A new guest at one end of the street. Those with higher numbers set out later.
  void Init();
  void process() override;

  enum GuestStatus {
    WALKING = 0,   // on the street
    ENTERING = 1,  // through the door
    ENTERED = 2,   // looks for a chair
    TO_CHAIR = 3,
    CALLING = 4,           // for a server
    WAITING_FOR_DISH = 5,  // which the server brings
    EATING = 6,
    TO_CASHIER = 7,
    QUEUING = 8,
    PAYING = 9,
    TO_DOOR = 10,
    EXITING = 12,  // out on the street
    AT_TRUCK = 18  // waits for a portion
  };
  // By the server: the meal starts, or the food has run out and they have to call again.
  void setStatus(int next);

  // --- On the street some buy a portion from the food truck (GuestTruck.cpp) ---
  bool isAtTruck() const { return status == AT_TRUCK; }
  // They walk on without it.
  void leaveTruck();

  // Who finds no till owes nothing.
  bool canPay() const;

  engine::Weak<ChairInfo> chair;  // from the walk there to the end of the meal
  engine::Ref<FoodInfo> dish;
  int payment = 0;  // gold, until they have paid

 protected:
  // What somebody who came for something else does in their own way.
  virtual void processWalking();  // on the street
  virtual void processEntered();  // just behind the door
  virtual void processErrand() {}
  virtual bool likesTruck() const { return true; }
  virtual void sitDown();   // on their chair
  virtual void hasEaten();  // and still sits
  virtual void hasPaid() { walkOut(); }
  virtual std::string_view chooseAnimation() const;
  virtual void drawCharacter();

  bool walk();
  bool GetChairPath();
  bool isShutOut() const;
  void findNoWay() const;  // to a seat or to pay
  CashierDeco* chooseCounter() const;
  bool goToCounter();
  void walkOut();  // through the door
  void Exit();     // from the door
  void setAngry();
  bool isAngry() const { return m_angryFrames > 0; }

  int m_wait = 0;               // frames that what they do still takes
  bool m_wantsToEnter = false;  // or they only pass by
  bool m_likesTruck = false;    // and hasn't been there on this walk
  bool m_carriesBag = false;    // with what they take home

  // How they look, beside their costume.
  static constexpr int NO_MUFFLER = -1;
  int m_leg = 0;
  int m_muffler = 0;
  void hide();

  // For a portrait: somebody else's clothes, and their mood over that node.
  void lookLike(const GuestInfo& other);
  void showAnger(engine::Node* over);
  void setRelaxed();

 private:
  // In the restaurant, step by step (GuestInfo.cpp).
  void processToChair();
  void processSitting();
  void processEating();
  void processToCashier();
  void processAtCashierWaiting();
  void processAtCashier();
  void processToDoor();
  void callServer();
  void drawDish() const;
  void pay();

  // On the street (GuestStreet.cpp).
  struct Door;
  Door getDoor() const;
  bool checkDoorRect() const;
  void processEntering();
  void processExiting();
  void followStreet();
  // Off the way into the house, once they are somewhere on the sidewalk.
  void joinStreet(bool isOnRight);

  bool passesTruck(engine::Vec2 before) const;
  void stopAtTruck();
  void processAtTruck();
  void buyFromTruck();

  // Between the street and the second floor they walk straight on from stop to stop (GuestStair.cpp).
  enum Stop { STREET, TOP, TURN, ROOF, INSIDE };
  struct Way;
  Way getWay(bool isUp) const;
  bool usesStair() const;
  bool checkStairsRect() const;
  void processClimbing();
  void processDescending();
  bool stepOn(const Way& way);
  // They are seen on that floor's map from now on, at the same place.
  void changeTo(int level);

  // How they look (GuestLook.cpp).
  void setCostumeAndGender();
  void wear(engine::Skeleton& figure, bool isFront) const override;
  void showFace(bool closed) override;
  std::string pictureOf(std::string_view folder, std::string_view part, int number) const;
  std::string mufflerPicture(bool isFront) const;
  void setSprite(std::string_view animation);
  void lookAngry(bool angry);

  engine::Weak<CashierDeco> m_counter;  // where they pay

  int m_nextStop = STREET;
  int m_lane = 0;         // how far from the wall they walk
  engine::Vec2 m_stride;  // a frame's way on the street

  engine::Weak<MapBalloon> m_order;  // over their head, at the truck
  int m_wayOn = 0;                   // the direction that they leave it in

  std::string_view m_animation;  // that is shown; none while they can't be seen
  bool m_shownFromBehind = false;
  int m_angryFrames = 0;
  bool m_looksAngry = false;
  engine::Weak<engine::Node> m_angryEffect;
};
