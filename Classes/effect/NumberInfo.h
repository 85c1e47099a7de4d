#pragma once

#include "Kelpmoor.h"

class Shop;

namespace rules {
enum Good : int;
}

// An amount with the icon of what changed, which rises and fades over the place where it happened.
class NumberInfo : public engine::Object {
 public:
  struct Start {
    int x = 0;  // of the map, or of the screen
    int y = 0;
    rules::Good good{};  // what changed; GOLD
    int amount = 0;
    bool isSpecial = false;  // in large digits: cheaper than usual, or more of it
    int delay = 0;           // frames
    bool onScreen = false;
    int height = 100;  // above the place, on the screen
    int z = Z_NUMBER;
  };
  // Gives the shop a new amount to show.
  static void show(Shop* shop, const Start& start);
  // In the middle of the screen, also over one that is open.
  static void show(Shop* shop, rules::Good good, int amount, int delay = 0, bool isSpecial = false);

  bool init(Shop* shop, const Start& start);
  // A frame. The shop steps it.
  void drawNumber();
  // Its place is elsewhere on the screen now.
  void screenResized() const;
  // Takes it off the screen and out of the shop's list.
  void Exit();

 private:
  void appear();
  void drawAmount() const;

  engine::Weak<Shop> m_shop;
  Start m_start;
  bool m_isLower = false;  // than a number in the middle
  int m_delay = 0;
  int m_rise = 0;  // so far
  int m_opacity = 255;
  engine::Ref<engine::Node> m_root;
  engine::Weak<engine::Layer> m_layerNumber;
  engine::Ref<engine::Node> m_burst;  // a pop on the map, for an amount without delay
};
