#pragma once

#include "engine/input/Button.h"

// Tells a tap on a list's row from a finger that scrolls the list. The row's button has `events=all`.
class ListTap {
 public:
  // Whether this event ends a tap.
  bool hear(engine::Object* button, engine::ButtonEvent event) {
    if (event == engine::ButtonEvent::Down) m_isTap = true;
    if (event == engine::ButtonEvent::DragInside && m_isTap) {
      m_isTap = false;
      static_cast<engine::Button*>(button)->setScale(1);  // lets go of it
    }
    return event == engine::ButtonEvent::ReleaseInside && m_isTap;
  }

 private:
  bool m_isTap = false;  // the finger hasn't moved since it came down
};
