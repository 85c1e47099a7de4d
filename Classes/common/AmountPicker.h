#pragma once

#include "common/LayoutNodes.h"
#include "engine/input/EditBox.h"
#include "engine/node/Scene.h"

// Part of a popup: the player says how many. Plus and minus go on while they are held, from ten on there is a
// slider, and the number itself can be typed.
//
//   m_amount = engine::create<AmountPicker>(slot->count, slot->count);
//   node("layerAmount")->addChild(m_amount);
class AmountPicker : public engine::Layer, public engine::EditDelegate, LayoutNodes {
 public:
  // What plus does at the most, and minus at one: nothing, or go on from the other end.
  enum Ends { FIRM, AROUND };
  // From 1 to `most`.
  bool init(int amount, int most, Ends ends = FIRM);
  int amount() const { return m_amount; }

  void update(float seconds) override;
  bool wouldClaim(engine::Vec2 screen) const override;
  bool touchBegan(const engine::Touch& touch) override;
  void touchMoved(const engine::Touch& touch) override;
  void touchEnded(const engine::Touch& touch) override;
  void touchLost() override;
  void editingBegan(engine::EditBox* edit) override;
  void editingEnded(engine::EditBox* edit) override;

 private:
  void choose(int amount);
  void go(int step);
  void plusClicked(engine::Object* sender, engine::ButtonEvent event);
  void minusClicked(engine::Object* sender, engine::ButtonEvent event);
  void hold(int step, engine::ButtonEvent event);

  engine::Weak<engine::EditBox> m_edit;
  int m_amount = 1;
  int m_most = 1;
  Ends m_ends = FIRM;
  int m_step = 0;  // of the held button
  int m_wait = 0;  // frames until it goes on by itself
};
