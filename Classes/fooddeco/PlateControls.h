#pragma once

#include "common/LayoutNodes.h"
#include "cookbook/FoodInfo.h"
#include "engine/node/Scene.h"

// Part of the editor: how the chosen side dish lies on the plate. It shows one thing at a time: its place
// among the others, or a slider with its rotation or its size.
class PlateControls : public engine::Layer, LayoutNodes {
 public:
  enum Mode { ORDER, ROTATION, SIZE };

  // `changed` hears of every step.
  bool init(FoodInfo* plate, engine::Callback<> changed);
  void show(FoodDecoItemInfo* dish, Mode mode);
  void hide();
  // Of the one that is shown.
  Mode mode() const { return m_mode; }

  // The slider's knob.
  bool wouldClaim(engine::Vec2 screen) const override;
  bool touchBegan(const engine::Touch& touch) override;
  void touchMoved(const engine::Touch& touch) override;
  void touchEnded(const engine::Touch&) override { touchLost(); }
  void touchLost() override;

 private:
  void drawController() const;

  // --- Its place: 0 is the lowest ---
  int index() const;
  int last() const { return static_cast<int>(m_plate->sideDishes.size()) - 1; }
  void moveTo(int index);
  void layerTopClicked() { moveTo(last()); }
  void layerUpClicked() { moveTo(index() + 1); }
  void layerDownClicked() { moveTo(index() - 1); }
  void layerBottomClicked() { moveTo(0); }

  // --- The slider: so many steps from the middle ---
  int step() const;
  void setStep(int step);
  void go(int steps);
  void upClicked() { go(1); }
  void downClicked() { go(-1); }

  engine::Ref<FoodInfo> m_plate;
  engine::Callback<> m_changed;
  engine::Ref<FoodDecoItemInfo> m_dish;
  Mode m_mode = ORDER;
  bool m_turnedRight = false;  // half a turn is at both ends of the slider; it came to this one
};
