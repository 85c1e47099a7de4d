#pragma once

#include "common/ListScreen.h"

class FrClub;
class FrHome;

// A club's card: what it asks of members and says to them, its level, and what the player can do there.
class FrTopItemInfo : public ListRow {
 public:
  bool init(FrClub* page);

 private:
  void drawLevel() const;
  void joinClicked(engine::Object* sender, engine::ButtonEvent event);
  void editClicked(engine::Object* sender, engine::ButtonEvent event);
  void leaveClicked(engine::Object* sender, engine::ButtonEvent event);
  void levelUpClicked(engine::Object* sender, engine::ButtonEvent event);
  FrHome* home() const;
  bool isTapped(engine::Object* button, engine::ButtonEvent event);

  engine::Weak<FrClub> m_page;
};
