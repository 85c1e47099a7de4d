#pragma once

#include "common/Popup.h"
#include "event/EventInfo2.h"

class ItemInfo;

// Tells what a thing is good for or where it comes from, over whatever shows.
void openItemHelp(const ItemInfo& item);

// Of a cleaner, a takeout stand, or something that only events give: these lead to the event's page.
class ItemHelp : public Popup {
 public:
  bool init(const ItemInfo* item, EventInfo2* event);

 private:
  void detailClicked();

  engine::Ref<EventInfo2> m_event;
};

// Of a pet: what it does at each of its six levels, with the scarf or the bow that it wears then.
class PetHelp : public Popup {
 public:
  bool init(const ItemInfo* house);

 private:
  void drawLevel(int pet, int level) const;
};
