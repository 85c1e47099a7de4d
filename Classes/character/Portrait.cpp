/*
 * Copies somebody's kind, id, gender and costume into a separate character, whose clothes can
 * change without touching the original.
 */
#include "character/Portrait.h"

#include "shop/Shop.h"

Portrait::Portrait(const CharacterInfo& who, Shop* onFloor) : CharacterInfo(who.kind) {
  shop = onFloor;
  floor = onFloor->number();
  id = who.getId();
  gender = who.gender;
  costume = who.costume;
}

void Portrait::pose(std::string_view animation) {
  makeFigure(front, true, this);
  front.setVisible(true);
  play(front, animation);
}
