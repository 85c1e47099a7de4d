#pragma once

#include "engine/base/Object.h"

// One dish being cooked, or cooked and not yet carried away. An oven's dishes are cooked one after the other.
class CookingInfo : public engine::Object {
 public:
  static constexpr int DONE = 0;
  static constexpr int COOKING = 1;  // or waiting for its turn

  int chefId = 0;    // the oven's
  int slotId = 0;    // its place in the oven, from 0
  int category = 0;  // the recipe's
  int foodId = 0;
  int cost = 0;      // gold paid
  int quantity = 0;  // portions
  int status = DONE;
  double endTime = 0, creDate = 0;  // server clock

  // Sets the end of a cooking that starts then and takes so many seconds without a boost.
  void setCookingEndTime(double start, int sec, double boostEnd);
  // Viroru for finishing it now, with so many seconds left.
  int getInstant(int secondsLeft) const;
  // Experience for serving it.
  int getExp() const;
};
