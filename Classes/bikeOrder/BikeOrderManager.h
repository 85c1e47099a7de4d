#pragma once

#include "network/QtHttpClient.h"
#include "user/Rewards.h"

class FoodInfo;
class RequestFields;

// Deliveries by bike. The order that hangs on the board stands in the player's record.
class BikeOrderManager : public QtHttpClient {
 public:
  // The order as the server is told of it. Draws the next one when there is none.
  RequestFields getOrderInfo();
  // Stores it.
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
