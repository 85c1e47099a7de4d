#include "Kelpmoor.h"
#include "bikeOrder/BikeOrder.h"
#include "bikeOrder/BikeOrderManager.h"
#include "bikeOrder/BikeOrderPopup.h"
#include "delivery/DeliveringPopup.h"
#include "delivery/VehicleUpgrade.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"

namespace {

BikeOrder* bike(int level) {
  auto* bike = ownFloor()->thing<BikeOrder>();
  bike->upgradeLevel = level;
  return bike;
}

void openOrder() {
  UserInfo& player = *m_kelpmoor->userManager->userInfo;
  player.bikeWhere = 4;
  player.bikeChefId = {0, 0, 0};
  player.bikeFoodId = {0, 1, 2};
  player.bikeFoodCnt = {12, 36, 40};
  openPopup<BikeOrderPopup>(bike(2));
}

void openDelivering() {
  BikeOrder* away = bike(3);
  away->depart(12000, 10);
  openPopup<DeliveringPopup>(away);
}

const Screens DELIVERIES(Screens::RESTAURANT,
                         {
                             {"Delivery, bike for sale", [] { openPopup<VehicleUpgrade>(bike(0)); }},
                             {"Delivery, bike upgrade", [] { openPopup<VehicleUpgrade>(bike(3)); }},
                             {"Delivery, bike's last level", [] { openPopup<VehicleUpgrade>(bike(6)); }},
                             {"Delivery, bike's order", openOrder},
                             {"Delivery, bike on its way", openDelivering},
                         });

}  // namespace
