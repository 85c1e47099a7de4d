#pragma once

#include <initializer_list>

#include "common/ListScreen.h"
#include "social/Visit.h"

class UserInfo;

// A row about another player, in any list: their picture, grade, level and names, and a button that leads to
// their restaurant. Its layout includes "social/player.layout", and has what else that list tells and offers.
class PlayerRow : public ListRow {
 protected:
  bool read(std::string_view layout, UserInfo* whose, VisitFrom from, engine::Bindings bindings = {});
  // The row stands out: these texts have that colour, on a dark card.
  void highlight(engine::Color colour, std::initializer_list<const char*> texts) const;
  // For each further button: whether this event ends a tap on it.
  bool isTapped(engine::Object* button, engine::ButtonEvent event);

 private:
  void drawPlayer() const;
  void visitClicked(engine::Object* sender, engine::ButtonEvent event);

  engine::Ref<UserInfo> m_player;
  VisitFrom m_from = VisitFrom::NEIGHBOURS;
};
