#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"
#include "parts/PartTrade.h"

class Option;

// Among which dishes a player chooses. Who asks keeps it, with the place where the player has left the list.
struct FoodChoice : engine::Object {
  FoodChoice(int ofFloor, int Option::*sorting, const Words& whenEmpty)
      : floor(ofFloor), order(sorting), nothing(whenEmpty) {}

  const int floor;
  int Option::*const order;  // the player's, a StorageOrder
  const Words nothing;       // when no dish has enough; {} portions
  engine::Vec2 place;
};
