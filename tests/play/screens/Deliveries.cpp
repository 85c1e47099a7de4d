/*
 * Registers entries for bike, car and drone deliveries in their various states, and for the food
 * picker. The helpers bike(), car() and drone() find the vehicle on the player's floor, set its
 * level and return it for a popup; the last two also write a load into the records. These objects
 * are shared by the entries, so each helper overwrites what an earlier entry left. For a delivery
 * on its way, depart() is called before the popup opens.
 */
#include "Kelpmoor.h"
#include "bikeOrder/BikeOrder.h"
#include "bikeOrder/BikeOrderManager.h"
#include "bikeOrder/BikeOrderPopup.h"
#include "cafe/CafeManager.h"
#include "carOrder/CarOrder.h"
#include "common/Option.h"
#include "delivery/DeliveringPopup.h"
#include "delivery/FoodPicker.h"
#include "delivery/PackingPopup.h"
#include "delivery/VehicleUpgrade.h"
#include "drone/Drone.h"
#include "drone/DroneParts.h"
#include "drone/DroneUpgrade.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"

namespace {

// Sets only the level and leaves the order alone, which is why openOrder() fills in the bike's
// order itself. The entries use level 0 for a bike on sale and 6 for the last level.
BikeOrder* bike(int level) {
  auto* bike = ownFloor()->thing<BikeOrder>();
  bike->upgradeLevel = level;
  return bike;
}

void openOrder() {
  player().bikeWhere = 4;
  // The three lists run in parallel, one place per dish: the second place has chef 0 cooking 36 of
  // food 1.
  player().bikeChefId = {0, 0, 0};
  player().bikeFoodId = {0, 1, 2};
  player().bikeFoodCnt = {12, 36, 40};
  openPopup<BikeOrderPopup>(bike(2));
}

void openDelivering() {
  BikeOrder* away = bike(3);
  away->depart(12000, 10);
  openPopup<DeliveringPopup>(away);
}

// The second floor isn't there, but its record is.
CarOrder* car(int level) {
  auto* car = ownFloor()->thing<CarOrder>();
  car->upgradeLevel = level;
  CafeManager& record = *m_kelpmoor->cafeManager;
  // Again parallel lists, one place per box. The middle box is empty, with -1 as category and food
  // and 0 as count and gold. The others hold 120 dishes each, worth 100 and 130 gold apiece (12000
  // / 120 and 15600 / 120).
  record.carFoodCategory = {0, -1, 0};
  record.carFoodId = {0, -1, 1};
  record.carFoodCnt = {120, 0, 120};
  record.carFoodGold = {12000, 0, 15600};
  return car;
}

void openPacking() {
  // Both calls return the same car and write the same values, so it does not matter which one is
  // evaluated first.
  openPopup<PackingPopup>(car(2), car(2));
}

void openPicker() {
  // Static, so the choice is made at the first opening, outlives this function and is used again
  // at later openings. The member pointer names the option that belongs to this choice.
  static const engine::Ref<FoodChoice> choice =
      engine::make<FoodChoice>(0, &Option::droneSortType, Words{"{}", "There is not enough food."});
  openPopup<FoodPicker>(choice, 1, engine::Callback<const FoodInfo*>());
}

void openEmptyPicker() {
  openPopup<FoodPicker>(car(2)->getFoods(), 100, engine::Callback<const FoodInfo*>());
}

void openCarDelivering() {
  CarOrder* away = car(3);
  away->depart(12000, 10);
  openPopup<DeliveringPopup>(away);
}

Drone* drone(int level) {
  auto* drone = ownFloor()->thing<Drone>();
  drone->upgradeLevel = level;
  player().droneItem = {3, 40, 0};
  // Four boxes in parallel lists, the third one empty and marked by -1. The gold divides evenly by
  // the 400 dishes: 32, 43 and 56 apiece.
  player().droneFoodCategory = {0, 0, -1, 0};
  player().droneFoodId = {0, 1, -1, 3};
  player().droneFoodCnt = {400, 400, 0, 400};
  player().droneFoodGold = {12800, 17200, 0, 22400};
  return drone;
}

void openDroneDelivering() {
  Drone* away = drone(3);
  // 52400 is the gold of the boxes set in drone(): 12800 + 17200 + 0 + 22400. Change one and the
  // other has to follow.
  away->depart(52400, 0);
  openPopup<DeliveringPopup>(away);
}

void openMissingParts() {
  // Called for its effect alone: the two part functions below get no drone, so the level and the
  // stock of parts must be set before them.
  drone(2);
  openPopup<PartsPopup>(droneParts(), missingForDrone(8), engine::Callback<>());
}

void openPart(int kind, int today) {
  drone(2);
  // Written after drone(2), with the same number for all three kinds, so it holds whichever kind
  // is asked for.
  player().droneItemBuy = {today, today, today};
  openPopup<DroneBuyParts>(kind, engine::Callback<>());
}

const Screens DELIVERIES(Screens::RESTAURANT,
                         {
                             {"Delivery, bike for sale", [] { openPopup<VehicleUpgrade>(bike(0)); }},
                             {"Delivery, bike upgrade", [] { openPopup<VehicleUpgrade>(bike(3)); }},
                             {"Delivery, bike's last level", [] { openPopup<VehicleUpgrade>(bike(6)); }},
                             {"Delivery, bike's order", openOrder},
                             {"Delivery, bike on its way", openDelivering},
                             {"Delivery, car for sale", [] { openPopup<VehicleUpgrade>(car(0)); }},
                             {"Delivery, car upgrade", [] { openPopup<VehicleUpgrade>(car(4)); }},
                             {"Delivery, car's boxes", openPacking},
                             {"Delivery, car on its way", openCarDelivering},
                             {"Delivery, broken drone", [] { openPopup<DroneUpgrade>(drone(0)); }},
                             {"Delivery, drone upgrade", [] { openPopup<DroneUpgrade>(drone(2)); }},
                             {"Delivery, drone's last level", [] { openPopup<DroneUpgrade>(drone(6)); }},
                             {"Delivery, drone's help", [] { openPopup<DroneHelp>(); }},
                             {"Delivery, drone's boxes", [] { openPopup<PackingPopup>(drone(2), drone(2)); }},
                             {"Delivery, drone on its way", openDroneDelivering},
                             {"Delivery, drone's missing parts", openMissingParts},
                             {"Delivery, drone's part", [] { openPart(0, 2); }},
                             {"Delivery, drone's part, sold out", [] { openPart(2, 5); }},
                             {"Delivery, food picker", openPicker},
                             {"Delivery, food picker, empty", openEmptyPicker},
                         });

}  // namespace
