#pragma once

#include "Kelpmoor.h"

class Shop;

// What the player pays and gets. The table of all kinds stands in the .cpp file.
enum NumberKind {
  NUMBER_GOLD = 0,
  NUMBER_EXP = 1,
  NUMBER_CASH = 3,
  NUMBER_SP = 4,
  NUMBER_PORTIONS = 5,
  NUMBER_DIAMOND = 8,
  NUMBER_MASTER_COUPON = 20,
  NUMBER_POTION = 202,
  // While a sale runs.
  NUMBER_SALE_GOLD = 205,
  NUMBER_BONUS_EXP = 206,
  NUMBER_SALE_CASH = 207,
  NUMBER_SALE_DIAMOND = 208,
  NUMBER_SALE_MASTER_COUPON = 209,
  NUMBER_VIDEO = 210,
};

// An amount with the icon of what changed, which rises and fades over the place where it happened.
class NumberInfo : public engine::Object {
 public:
  struct Start {
    int x = 0;  // of the map, or of the screen
    int y = 0;
    int kind = 0;  // what changed
    int amount = 0;
    int delay = 0;  // frames
    bool onScreen = false;
    int z = Z_NUMBER;
  };
  // Gives the shop a new amount to show.
  static void show(Shop* shop, const Start& start);
  // In the middle of the screen, also over one that is open.
  static void show(Shop* shop, NumberKind kind, int amount, int delay = 0);

  bool init(Shop* shop, const Start& start);
  // A frame. The shop steps it.
  void drawNumber();
  // Takes it off the screen and out of the shop's list.
  void Exit();

 private:
  void appear();
  void drawAmount() const;

  engine::Weak<Shop> m_shop;
  Start m_start;
  int m_delay = 0;
  int m_rise = 0;  // above its place
  int m_opacity = 255;
  engine::Ref<engine::Node> m_root;
  engine::Weak<engine::Layer> m_layerNumber;
  engine::Ref<engine::Node> m_burst;  // a pop on the map, for an amount without delay
};
