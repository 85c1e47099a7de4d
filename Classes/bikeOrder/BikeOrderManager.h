#pragma once

#include "network/QtHttpClient.h"
#include "user/Rewards.h"

class FoodInfo;

// Deliveries by bike. The order that hangs on the board stands in the player's record.
class BikeOrderManager : public QtHttpClient {
 public:
  // Draws the next order when there is none, and stores it.
  Request* bikeOrderSet();
  void clearOrder();

  // It leaves. What the rider finds on the way is one thing, besides the experience.
  Request* bikeOrderStart(const Reward& found, int exp, int gold, int bonus, std::int64_t end,
                          bool usedStorage);
  Request* getBike(int cash);
  Request* bikeOrderEnd();

 private:
  void drawOrder();
};
