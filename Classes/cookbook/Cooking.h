#pragma once

#include <algorithm>

#include "engine/base/Object.h"

// One dish being cooked, or cooked and not yet gone. What a stove cooks is done one after the other.
class Cooking : public engine::Object {
 public:
  static constexpr int DONE = 0;
  static constexpr int COOKING = 1;  // or waiting for its turn

  int slotId = 0;    // its place, from 0
  int foodId = 0;    // the recipe's, in its book
  int cost = 0;      // gold paid
  int quantity = 0;  // portions
  int sec = 0;       // of work, as its recipe took then; 0: not known
  int status = DONE;
  double endTime = 0, creDate = 0;  // server clock

  int getQuantity() const { return quantity; }
  int getCost() const { return cost; }
  double getEndTime() const { return endTime; }
  void setEndTime(double time) { endTime = time; }
  void minusEndTime(double seconds) { endTime -= std::max(seconds, 0.0); }  // it is never done later
  // Sets the end of a cooking that starts then and takes so many seconds without a boost.
  void setCookingEndTime(double start, int seconds, double boostEnd);
};
