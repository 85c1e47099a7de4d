#pragma once

#include <string>

#include "network/QtHttpClient.h"

// Starts and finishes upgrades, for Upgradable, and buys boosts.
class UpgradeManager : public QtHttpClient {
 public:
  Request* upgradeBike();
  Request* upgradeCar();
  Request* upgradeDrone();
  Request* upgrade(int category, int itemId);
  // When the time is up, or before it for viroru or a magic book.
  Request* upgradeComplete(int category, int itemId, int cash, int book);

  // A boost is paid with one of the three: 1 for the currency chosen, 0 for the others.
  Request* boost(int chefId, const std::string& chefName, int cash, int coupon, int diamond, int floor);
  // For a time of the caller's choice; this server doesn't sell it.
  Request* boost2(int chefId, const std::string& chefName, int cash, int coupon, int diamond, int time);
  Request* truckBoost(int cash, int coupon, int diamond);
};
