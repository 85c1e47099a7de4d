#pragma once

#include "delivery/PackedOrder.h"
#include "network/QtHttpClient.h"

// Deliveries by electric car. What it is on its way with stands in the second floor's record.
class CarOrderManager : public QtHttpClient {
 public:
  Request* loadFood(int box, const PackedOrder::Box& dish, bool usedStorage);
  // It leaves. The player is given a pantry part, if there is one to give, and experience.
  Request* carStart(const PackedOrder::Find& find, std::int64_t end, int bonus);
  Request* getCar2(int cash);
  Request* carEnd();
};
