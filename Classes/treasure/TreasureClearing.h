#pragma once

#include <vector>

#include "treasure/TreasureManager.h"

class Shop;
class Treasure;

// The player clears piles away.
class TreasureClearing : public engine::Object {
 public:
  // One with a tap, or all on a floor with its cleaner. What they hid pops out at that place of the map.
  static void clear(Treasure* pile, Shop* floor, engine::Vec2 place);
  static void clearAll(Shop* floor, engine::Vec2 place);

  TreasureClearing(Shop* floor, std::vector<engine::Ref<Treasure>> piles, engine::Vec2 place);

 private:
  bool prepare();
  void ask(Request* request);
  void drawReward();
  void drawFriendsReward();
  void answered(const Request& answer);
  void treasureClearCompleted();

  engine::Weak<Shop> m_floor;
  std::vector<engine::Ref<Treasure>> m_piles;
  engine::Vec2 m_place;
  TreasureReward m_reward;
};
