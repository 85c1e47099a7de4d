#pragma once

#include "Kelpmoor.h"

class Shop;

// What Shop::addText tells.
enum MapNews : int {
  CHEF_LEVEL,
  SERVER_LEVEL,
  CASHIER_LEVEL,
  PET_LEVEL,
  WHALE_LEVEL,
  LOTTERY_LEVEL,
  STORAGE_LEVEL,
  TRUCK_LEVEL,
  DRONE_LEVEL,
  MANAGER_LEVEL,
  PANTRY_LEVEL,
  FRANCHISE_LEVEL,
  BOAT_ARRIVES,
  BIKE_ARRIVES,
  DRONE_ARRIVES,
  CAR_ARRIVES,
};

// A line of news over the restaurant: a chef has reached a level, the boat arrives. Newer lines push older
// ones up.
class TextInfo : public engine::Object {
 public:
  // The level shows where the news is that it was reached.
  bool init(Shop* shop, MapNews news, int level);
  // A frame; slot 0 is the newest line. The shop steps it.
  void drawText(int slot);
  void Exit();

 private:
  void drawLevel(int level);
  void stepAside();

  engine::Weak<Shop> m_shop;
  engine::Ref<engine::Node> m_root;
  engine::Weak<engine::Layer> m_layerNumber;
  engine::Weak<engine::Sprite> m_sprText;
  int m_frames = 0;
};
