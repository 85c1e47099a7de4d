#pragma once

#include <string>

#include "common/LayoutNodes.h"
#include "cookbook/DishGauge.h"
#include "cookbook/Stove.h"
#include "engine/base/Listener.h"
#include "engine/node/Scene.h"

// One of the places of whoever cooks, as a cook book shows them: the dish with the time that it still takes,
// and how much of it has been sold from there.
class CookingSlot : public engine::Layer, private LayoutNodes {
 public:
  enum State {
    CLOSED,   // it can be bought
    WAITING,  // for its turn, or for a dish
    RUNNING,
    COMPLETED,
  };

  static State stateOf(const Stove& stove, int number);

  // `clicked` hears the slot's number, from 0.
  bool init(Stove* stove, int number, engine::Callback<int> clicked);
  // Each frame: shows what has changed.
  void process();

 private:
  void slotClicked();
  void drawDish();
  void drawCaption();
  std::string caption() const;

  engine::Listener<Stove> m_stove;
  int m_number = 0;
  engine::Callback<int> m_clicked;

  // What it shows.
  State m_state = CLOSED;
  bool m_needsTraining = false;
  engine::Ref<Cooking> m_cooking;
  DishGauge m_gauge;
};
