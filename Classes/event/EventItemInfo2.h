#pragma once

#include "common/ListScreen.h"
#include "event/EventInfo2.h"

class Event2;

// One event: what it is about, how long it lasts, and what the player can do there.
class EventItemInfo2 : public ListRow {
 public:
  bool init(Event2* list, EventInfo2* event);
  // Each frame.
  void process();

  EventInfo2* event() const { return m_event; }
  // Its reward is the player's.
  void getReward();

 private:
  void drawPicture() const;
  void drawRecipe(int category, int floor, engine::Node* layer) const;
  void drawPercent() const;
  void drawAction() const;
  bool hasAction() const;
  void viewClicked(engine::Object* sender, engine::ButtonEvent event);
  void enterClicked(engine::Object* sender, engine::ButtonEvent event);
  void enter();

  engine::Weak<Event2> m_list;
  engine::Ref<EventInfo2> m_event;
  int m_secondsToStart = -1;  // as shown
};
