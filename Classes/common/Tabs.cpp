/*
 * Keeps one button of a row raised and reports presses by their place. A press doesn't change the
 * choice: the listener gets the place and calls choose if it agrees.
 */
#include "common/Tabs.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtUtil.h"

namespace {

constexpr float RISE = 8;
constexpr int BEHIND = 0;
constexpr int IN_FRONT = 1;

}  // namespace

Tabs::Tabs(std::vector<engine::Button*> buttons, engine::Callback<int> pressed) : m_pressed(pressed) {
  for (engine::Button* button : buttons) {
    button->setHandler(engine::ButtonCallback(this, &Tabs::buttonPressed));
    button->setEnabled(true);
    m_buttons.emplace_back(button);
  }
}

void Tabs::choose(int place) {
  if (place == m_chosen) return;
  // raise works on m_chosen, so the old button goes down before the change and the new one up
  // after it.
  raise(false);
  m_chosen = place >= 0 && place < std::ssize(m_buttons) ? place : -1;
  raise(true);
}

void Tabs::raise(bool up) const {
  engine::Button* button = m_chosen < 0 ? nullptr : m_buttons[m_chosen].get();
  if (!button) return;
  button->setEnabled(!up);
  button->setZ(up ? IN_FRONT : BEHIND);
  // The move is relative, so ups and downs must alternate; the early return in choose sees to
  // that.
  button->setY(button->y() + (up ? RISE : -RISE));
}

void Tabs::buttonPressed(engine::Object* sender, engine::ButtonEvent) {
  const auto found = std::ranges::find(m_buttons, sender, [](const auto& button) { return button.get(); });
  if (found == m_buttons.end()) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_pressed(static_cast<int>(found - m_buttons.begin()));
}
