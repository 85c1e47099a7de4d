#pragma once

#include "network/QtHttpClient.h"

// The ingredient store of the second floor.
class FoodStoreManager : public QtHttpClient {
 public:
  bool hasUnsentPurchases() const { return false; }
  // Sends the purchases made since the last save.
  void updateFoodStore(int reason);
};
