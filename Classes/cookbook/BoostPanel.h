#pragma once

#include "common/LayoutNodes.h"
#include "cookbook/Stove.h"
#include "engine/base/Listener.h"
#include "engine/node/Scene.h"

// Part of a cook book: sells the boost of whoever cooks, and shows how long it still lasts.
class BoostPanel : public engine::Layer, LayoutNodes {
 public:
  bool init(Stove* stove);
  void update(float seconds) override;

 private:
  void boostClicked();

  engine::Listener<Stove> m_stove;
  engine::Ref<engine::Object> m_kept;  // the stove, as long as the book is open
  int m_secondsLeft = -1;              // as drawn
};
