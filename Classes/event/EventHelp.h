#pragma once

#include "common/Popup.h"

// Two chefs who explain an event.
class EventHelp : public Popup {
 public:
  bool init(int eventType);
  int eventType() const { return m_eventType; }

 private:
  void addCharacter(int chef, engine::Vec2 feet);

  int m_eventType = 0;
};
