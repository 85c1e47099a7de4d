#pragma once

#include <string>

#include "common/Press.h"
#include "engine/base/Geometry.h"
#include "rules/Whales.h"
#include "shop/MapThing.h"

namespace engine {
class Node;
class Sprite;
}  // namespace engine
class FoodInfo;
class Popup;
class Shop;
struct WhaleInfo;

// A whale that swims along the shore. The baby orders dishes and grows with each meal; its parents bring
// gifts until all that were paid for are given.
class Whale : public MapThing {
 public:
  explicit Whale(Shop* besides = nullptr, int kind = rules::BABY_WHALE);

  // The restaurant's whale of that kind; none while it hasn't come.
  static Whale* of(const Shop* shop, int kind);
  // As a window shows it, coming towards us.
  static void drawPortrait(int kind, engine::Vec2 middle, engine::Node* layer, float scale = 1);

  int whaleId;       // its kind
  std::string name;  // the player's own for it
  int maxTouchCnt = rules::GIFTS_OF_WHALE;
  double lastOrderTime = 0;  // of the last meal or gift, server clock; 0: it hasn't had one
  // The order.
  int chefId = 0;
  int foodId = 0;
  int foodCnt = 0;

  std::string getName() const;
  int getFoodCnt() const { return foodCnt; }
  int getTouchCnt() const { return m_touchCnt; }  // meals, or gifts
  void setTouchCnt(int count);
  int getWhaleLevel() const { return m_level; }
  int getSp(int floor) const override;
  // How far it has come: the baby on the way to its next level, a parent with its gifts.
  void drawProgress(engine::Sprite* gauge, engine::Node* text) const;

  // --- Its next meal or gift ---
  // A parent that has given everything brings none.
  bool hasNext() const;
  double getFoodInterval() const;  // from one to the next; seconds
  int secondsLeft() const;
  bool isDue() const { return hasNext() && secondsLeft() == 0; }
  // The server agreed to have it now.
  void hurry();

  // --- The baby's order ---
  // The recipe; none before it has chosen.
  FoodInfo* getOrder() const;
  // Something that is cooked here, or a legend that the player has the recipe for.
  void setOrder();
  void confirm();
  void decline();
  // --- A parent's gift, one of the two ---
  void getViroru(bool asDiamonds);
  // It was paid for once more.
  void renew();

  // --- On the map ---
  void draw() override;
  void process() override;
  bool shopTouchBegan(const engine::Touch& touch) override;
  bool shopTouchMoved(const engine::Touch& touch) override;
  bool shopTouchEnded(const engine::Touch& touch) override;
  // What is due now.
  void balloonClicked();
  // A window that tells how it is.
  void upgradeWhaleClicked();
  // At a friend's: the baby's name and stars.
  void showCharacterInfo(bool show);

 private:
  struct Meal {
    int gold = 0, exp = 0, coupons = 0;
  };
  void confirmCompleted();
  void onViroruCompleted();
  void served();
  void setUpgrade();

  void move();
  void turn(bool away);
  void swum();
  void drawBalloon() const;
  void drawIcon();
  engine::Vec2 rewardPlace() const { return m_position + engine::Vec2{0, -100}; }

  engine::Weak<Shop> m_shop;
  int m_touchCnt = 0;
  int m_level = 0;
  Meal m_meal;                  // that the server is told of
  rules::Amount m_gift;         // the same for a gift
  int m_framesUntilGrowth = 0;  // is shown; 0: it hasn't grown

  engine::Weak<engine::Node> m_figure, m_balloon, m_layerIcon;
  engine::Vec2 m_position;
  bool m_isAway = false;  // it swims to the upper right
  int m_restFrames = 0;
  engine::Weak<Popup> m_popup;  // while one of its own is open it waits
  Press m_press;
};

// What questions call a parent, whatever its own name is.
std::string nameOfWhale(int kind);

// One that the player has bought or was given: a new whale, or more gifts from the one that is here. What
// comes with it shows after so many frames.
void addWhale(const WhaleInfo& info, int delay);
