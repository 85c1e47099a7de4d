#pragma once

#include <string>

#include "Kelpmoor.h"

class Shop;
namespace rules {
enum Good : int;
}

// Something to collect that pops out of a place on the map, hops, waits and flies to its counter: a coin, or
// the icon of a reward. Its amount is credited there, unless it is the player's already. Experience always
// is: the level that it brings opens what the player may press next, and only the news of it waits.
class GoldInfo : public engine::Object {
 public:
  struct Start {
    int x = 0;  // of the map
    int y = 0;
    rules::Good good{};     // what it carries; GOLD
    int amount = 0;         // 0 for one that only looks well
    bool isTheirs = false;  // only the counter waits for it
    float scale = 1;
    int delay = 0;  // frames
    int z = Z_NUMBER;
    engine::Ref<engine::Object> sideDish{};  // the record of a side dish, and its picture
    std::string picture{};
    bool sounds = false;       // when it is collected
    bool showsBanner = false;  // the reward banner, when it pops out
  };
  // Gives the shop a new one.
  static void popOut(Shop* shop, const Start& start);

  bool init(Shop* shop, const Start& start);
  // A frame. The shop steps it.
  void drawGold();
  // Its place is elsewhere on the screen now, and so is the counter to which it may be flying.
  void screenResized();
  // Collects it.
  void Exit();
  // Takes it off the screen, uncollected.
  void unscheduleCallbacks();

 private:
  void appear();
  void callStay();
  void callPop();
  void fly();

  engine::Weak<Shop> m_shop;
  Start m_start;
  bool m_isNewLevel = false;
  int m_delay = 0;
  engine::Ref<engine::Node> m_root;
  engine::Weak<engine::Layer> m_layerJump;
  engine::Weak<engine::Layer> m_layerStay;
  engine::Weak<engine::Layer> m_layerPop;
  engine::Weak<engine::Layer> m_layerItem;
  engine::Weak<engine::Sprite> m_sprItem;
  engine::Vec2 m_hop;  // its drift a frame
  engine::Vec2 m_target;
  engine::Vec2 m_flight;  // a frame along x, and the unit of the steps along y
  int m_flown = -1;       // frames of flight; below 0 it still stands
};
