#pragma once

#include "Kelpmoor.h"

class Shop;

// A line of news over the restaurant: a chef has reached a level, the boat arrives. Newer lines push older
// ones up.
class TextInfo : public engine::Object {
 public:
  // `kind` counts the table in the .cpp file; the level shows with the upgrades.
  bool init(Shop* shop, int kind, int level);
  // A frame; slot 0 is the newest line. The shop steps it.
  void drawText(int slot);
  void Exit();

 private:
  void drawLevel(int level);

  engine::Weak<Shop> m_shop;
  engine::Ref<engine::Node> m_root;
  engine::Weak<engine::Layer> m_layerNumber;
  engine::Weak<engine::Sprite> m_sprText;
  int m_frames = 0;
};
