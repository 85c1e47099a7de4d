#pragma once

#include <vector>

#include "engine/input/Button.h"

// A row of buttons of which one is chosen. That one stands a little higher and in front of the panel that the
// others stand behind.
//
//   m_tabs = engine::make<Tabs>(buttons, engine::Callback<int>(this, &DecoShop::tabPressed));
//   m_tabs->choose(2);
//
// In the layout each is a `button.tab` before its panel, with its caption in it.
class Tabs : public engine::Object {
 public:
  // Hears which one the player has pressed, by its place in the row. Whether it is chosen then is the
  // screen's to say.
  Tabs(std::vector<engine::Button*> buttons, engine::Callback<int> pressed);

  int chosen() const { return m_chosen; }
  // None with a place outside the row.
  void choose(int place);

 private:
  void buttonPressed(engine::Object* sender, engine::ButtonEvent event);
  void raise(bool up) const;

  std::vector<engine::Weak<engine::Button>> m_buttons;
  engine::Callback<int> m_pressed;
  int m_chosen = -1;
};
