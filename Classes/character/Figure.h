#pragma once

#include "engine/node/Scene.h"
#include "engine/node/Sprite.h"

namespace engine {
class Skeleton;
}

// A person as seen from one side. Everybody on the map has two of these, of which one shows.
//
// The names are those of "ccb/character_new/char_f.ccbi"; from behind, in "char_b.ccbi", they end with B.
struct Figure {
  engine::Weak<engine::Node> node;         // on the map; its foot stands on the tile's middle
  engine::Weak<engine::Layer> layer;       // layerF: holds the skeleton, and is mirrored with it
  engine::Weak<engine::Layer> layerFood;   // layerFoodF: the dish that is carried
  engine::Weak<engine::Layer> layerInfo;   // layerInfoF: name and stars, during a visit
  engine::Weak<engine::Layer> layerTimer;  // layerTimerF: time left of the training
  engine::Weak<engine::Sprite> sprGauge;
  engine::Weak<engine::Layer> layerTimerNumber;
  engine::Weak<engine::Skeleton> skeleton;

  // None of these does anything before the figure was made.
  bool isVisible() const { return node && node->isVisible(); }
  void setVisible(bool visible) const;
  void place(engine::Vec2 position, int z) const;
  void remove() const;
  void setOpacity(int opacity) const;
  void showTimer(bool show) const;

  // Where skeletons stand in their layer, and the layer's middle.
  static constexpr engine::Vec2 FOOT{80, 40};
};
