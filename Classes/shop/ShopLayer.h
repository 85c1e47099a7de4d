#pragma once

#include <span>

#include "engine/node/Scene.h"

// The map that the player pans with the first finger and zooms with two: 3051 x 3051, always covering the
// screen.
class ShopLayer : public engine::Layer {
 public:
  bool init();
  // Kept within the world's edges, and large enough for the screen.
  void setPosition(engine::Vec2 position) override;
  void setScale(float x, float y) override;
  using Node::addChild;
  using Node::setPosition;
  using Node::setScale;
  void addChild(engine::Node* node, int z, engine::Vec2 position);

  // What is left of a touch when nothing on the map took it. The restaurant's scene passes it on.
  void beginTouch(std::span<const engine::Touch> touches);
  void moveTouch(std::span<const engine::Touch> touches);
  void endTouch();
  // Zooms about the pointer.
  void wheelTurned(engine::Vec2 pointer, float notches) override;

  // Another screen is around it, in whose middle the same place stands.
  void keepMiddle(engine::Size screenBefore);

 private:
  void pan(const engine::Touch& touch);
  void pinch(const engine::Touch& first, const engine::Touch& second);
  // What lies there on the screen stays there.
  void zoom(float scale, engine::Vec2 about);

  bool m_panning = false;
  bool m_pinching = false;
  engine::Vec2 m_finger;     // where the panning one was last, in whole units
  int m_fingerDistance = 0;  // of two, when they moved last; 0: not yet
};
