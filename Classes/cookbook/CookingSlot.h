#pragma once

#include <string>

#include "common/LayoutNodes.h"
#include "engine/node/Scene.h"
#include "rules/Prices.h"

class CookingInfo;
class OvenDeco;

// One of an oven's places, as its cook book shows them: the dish with the time that it still takes.
class CookingSlot : public engine::Layer, private LayoutNodes {
 public:
  enum State {
    CLOSED,   // it can be bought
    WAITING,  // for its turn, or for a dish
    RUNNING,
    COMPLETED,
  };

  static constexpr int COUNT = rules::COOKING_SLOTS;
  // How many of the oven's the player has opened, and how many of them were bought.
  static int openSlots(const OvenDeco& oven);
  static int& boughtSlots(const OvenDeco& oven);
  static State stateOf(const OvenDeco& oven, int number);
  // It isn't for sale before the chef has learned more.
  static bool needsTraining(const OvenDeco& oven, int number);

  // `clicked` hears the slot's number, from 0.
  bool init(OvenDeco* oven, int number, engine::Callback<int> clicked);
  // Each frame: shows what has changed.
  void process();

 private:
  void slotClicked();
  void drawDish();
  void drawCaption();
  std::string caption() const;
  void drawTime();

  engine::Weak<OvenDeco> m_oven;
  int m_number = 0;
  engine::Callback<int> m_clicked;

  // What it shows.
  State m_state = CLOSED;
  bool m_needsTraining = false;
  engine::Ref<CookingInfo> m_cooking;
  int m_secondsLeft = -1;
};
