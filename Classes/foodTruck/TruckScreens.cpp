/*
 * Opens the food truck's popups and hands each of them the truck; the cook book alone has
 * deletePopup called before it.
 */
#include "common/Popup.h"
#include "foodTruck/FoodTruck.h"
#include "foodTruck/FoodTruckRepair.h"
#include "foodTruck/FoodTruckUpgrade.h"
#include "foodTruck/TruckCookBook.h"
#include "foodTruck/TruckCookingInfoPopup.h"
#include "shop/StatusBar.h"

void FoodTruck::openRepair() {
  openPopup<FoodTruckRepair>(this);
}

void FoodTruck::openUpgrade() {
  openPopup<FoodTruckUpgrade>(this);
}

void FoodTruck::openCookBook() {
  deletePopup();
  // The menu layer goes only once the cook book has opened, so it stays when opening fails.
  if (openPopup<TruckCookBook>(this)) statusBar()->showMenuLayer(false);
}

void FoodTruck::openCookingInfo() {
  openPopup<TruckCookingInfoPopup>(this);
}
