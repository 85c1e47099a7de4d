#pragma once

#include "engine/base/Callback.h"
#include "engine/node/Scene.h"

class Shop;

// A balloon with a cross over somebody of the staff: furniture stands in the way, so that guests leave. It
// stays for some seconds after each of them. A tap on it is for the staff, who say what is wrong.
class NoWay : public engine::Layer {
 public:
  // On the map of their floor; none when that isn't drawn.
  static NoWay* over(Shop& floor, engine::Callback<> clicked);
  bool init(Shop* floor, engine::Callback<> clicked);

  void show();
  void hide();
  void process();
  void follow(engine::Vec2 foot);

 private:
  void balloonClicked() { m_clicked(); }
  void refresh();

  engine::Weak<Shop> m_floor;
  engine::Callback<> m_clicked;
  int m_frames = 0;  // that it still shows
};
