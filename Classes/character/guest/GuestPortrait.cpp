/*
 * Dresses a guest of its own in another's clothes and puts the front figure inside itself; pose
 * comes before setMood, which can't change the face of a figure that doesn't exist yet.
 */
#include "character/guest/GuestPortrait.h"
#include "engine/skeleton/Skeleton.h"

GuestPortrait::GuestPortrait(const GuestInfo& who) : GuestInfo(who.shop, who.id) {
  lookLike(who);
}

void GuestPortrait::pose(std::string_view animation, bool withBag) {
  makeFigure(front, true, this);
  if (!front.skeleton) return;
  front.setVisible(true);
  front.skeleton->setAttachment("shadow", "");
  front.skeleton->setAttachment("bag", withBag ? "bag" : "");
  play(front, animation);
}

void GuestPortrait::setMood(bool isAngry) {
  if (isAngry) {
    showAnger(this);
  } else {
    setRelaxed();
  }
}
