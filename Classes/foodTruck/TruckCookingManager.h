#pragma once

#include "foodTruck/TruckCookingInfo.h"
#include "network/QtHttpClient.h"

// Cooking in the food truck. The server only agrees; what follows is up to the truck.
class TruckCookingManager : public QtHttpClient {
 public:
  // For so much gold, with that many percent off.
  Request* CookingCreate(const TruckCookingInfo& cooking, int gold, int discount);
  // It is called off, or thrown away; so much gold comes back.
  Request* CookingDelete(const TruckCookingInfo& cooking, int gold);
  // It is done early, for viroru or a magic potion; or its time is up.
  Request* CookingComplete(const TruckCookingInfo& cooking, int cash, int potion);
  Request* CookingCheckComplete(const TruckCookingInfo& cooking);
  Request* upgradeCookingSlot();
  // What is left of the dish on sale, for viroru.
  Request* CookingInstantSell(const TruckCookingInfo& cooking, int cash);
};
