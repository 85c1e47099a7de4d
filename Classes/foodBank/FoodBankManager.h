#pragma once

#include "network/QtHttpClient.h"

class FoodInfo;

// Dishes that the player gives away, and what that brings.
struct Donation {
  int place = 0;  // from 0 on
  const FoodInfo* food = nullptr;
  int exp = 0;  // for the player, and as much for the food bank
  int diamond = 0;
  int cash = 0;
  bool usedStorage = false;
};

// The food bank's requests.
class FoodBankManager : public QtHttpClient {
 public:
  Request* foodBankDonate(const Donation& donation);
  // The place takes the next donation now.
  Request* foodBankGet(int place, int cash);
};
