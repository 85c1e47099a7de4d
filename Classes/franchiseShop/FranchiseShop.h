#pragma once

#include "shop/MapThing.h"
#include "user/Upgradable.h"

// The building of the player's club. It is broken at level 0.
class FranchiseShop : public MapThing, public Upgradable {
 public:
  FranchiseShop() : MapThing(FrameOrder::CLUB_BUILDING, TouchOrder::CLUB_BUILDING) {}
};
