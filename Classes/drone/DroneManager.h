#pragma once

#include <vector>

#include "delivery/PackedOrder.h"
#include "network/QtHttpClient.h"
#include "shop/CatalogueRecords.h"

// A level of the drone. The first one is its repair.
struct DroneUpgradeInfo : UpgradeInfo {
  int deliveryTime = 0;  // minutes
  int item = 0;          // parts of each kind that it takes
};

// The drone's levels, its parts and its deliveries.
class DroneManager : public QtHttpClient {
 public:
  bool Init();
  // From 0 on; none above the highest.
  const DroneUpgradeInfo* getUpgradeInfo(int index) const;
  // The levels that are still to come take more parts of that kind than the player has.
  bool checkItemCnt(int kind) const;

  // --- Deliveries ---
  Request* loadFood(int box, const PackedOrder::Box& dish, bool usedStorage);
  Request* droneStart(const PackedOrder::Find& find, std::int64_t end);
  Request* getDrone(int cash);
  Request* droneEnd();

  // --- One part of that kind: for gold, as long as the day's are there, or for viroru or a magic scroll ---
  Request* buyDronePartsDaily(int kind);
  Request* buyDroneCash(int kind, bool withScroll);

 private:
  std::vector<DroneUpgradeInfo> m_levels;
};
