/*
 * Reads the drone's levels from a data file in Init and sends its signed requests: packing a box,
 * starting a delivery, getting the drone back, ending the delivery and buying parts. The level
 * records stay in m_levels, whose order the lookups depend on. checkItemCnt compares the parts
 * held with those the remaining levels take.
 */
#include "drone/DroneManager.h"

#include "drone/Drone.h"
#include "network/RequestFields.h"
#include "rules/Levels.h"
#include "shop/DataFile.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/UserInfo.h"

// --- Levels ---

bool DroneManager::Init() {
  const DataFile file("etc/drone_upgrade_info.xml");
  using Level = DroneUpgradeInfo;
  m_levels = readRows<Level>(file.child("droneUpgradeInfo"), "upgrade",
                             {{"level", &Level::level},
                              {"cash", &Level::cash},
                              {"deliveryTime", &Level::deliveryTime},
                              {"exp", &Level::exp},
                              {"sp", &Level::sp},
                              {"item", &Level::item}});
  for (Level& level : m_levels) level.exp = rules::expOfPurchase(level.exp);
  return file.isReadable();
}

// Goes by position, not by the level field, so the drone's current level is the index of its next
// one.
const DroneUpgradeInfo* DroneManager::getUpgradeInfo(int index) const {
  return index >= 0 && index < std::ssize(m_levels) ? &m_levels[index] : nullptr;
}

bool DroneManager::checkItemCnt(int kind) const {
  // The sum runs from the next level to the last: if the two still to come take 3 and 5, then 7
  // held are too few and 8 are enough.
  int needed = 0;
  for (int level = ownFloor()->thing<Drone>()->upgradeLevel; getUpgradeInfo(level); ++level)
    needed += getUpgradeInfo(level)->item;
  return ownRestaurant()->owner->getDroneItem(kind) < needed;
}

// --- Requests ---

Request* DroneManager::loadFood(int box, const PackedOrder::Box& dish, bool usedStorage) {
  return sendSigned(4043, PackedOrder::fieldsOf(box, dish).earnings(4043, {.withStorage = usedStorage}));
}

Request* DroneManager::droneStart(const PackedOrder::Find& find, std::int64_t end) {
  RequestFields fields;
  fields.userWithName();
  // Without a find the fields for it are left out altogether.
  if (find.thing.good != rules::NOTHING) fields.drawn(find.thing.good, find.thing.count);
  return sendSigned(14019, fields.add("droneTime", end).add("exp", find.exp).challenge(Action::SEND_DRONE));
}

Request* DroneManager::getDrone(int cash) {
  return sendSigned(4021, RequestFields().user().add("cash", cash));
}

Request* DroneManager::droneEnd() {
  return sendSigned(14020, RequestFields().user());
}

Request* DroneManager::buyDronePartsDaily(int kind) {
  return sendSigned(4022, RequestFields().user().add("itemId", kind));
}

Request* DroneManager::buyDroneCash(int kind, bool withScroll) {
  return sendSigned(4017, RequestFields().user().add("itemId", kind).add("scroll", withScroll ? 1 : 0));
}
