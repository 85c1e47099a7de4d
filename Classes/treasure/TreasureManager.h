#pragma once

#include "network/QtHttpClient.h"

// Treasures on the floor.
class TreasureManager : public QtHttpClient {
 public:
  // Asks whether one may appear.
  void treasureAppear();
};
