/*
 * Shows the dish at place 0 of the truck in a bubble, with one layer while it cooks and another
 * once it is ready, and passes the buttons on to the truck.
 */
#include "foodTruck/TruckCookingInfoPopup.h"

#include "common/Text.h"
#include "foodTruck/FoodTruck.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

namespace {

// A point on the map, (806, 1267), which init turns into a screen position.
const engine::Vec2 COUNTER = FoodTruck::PLACE + engine::Vec2{-140, 195};

}  // namespace

bool TruckCookingInfoPopup::init(FoodTruck* truck) {
  m_truck = truck;
  // Choosing comes first, so without a dish no layout is read, and the recipe below can be used
  // without a null check.
  if (!choose(truck) ||
      !readBubble("ccb/cooking/stall_info.ccbi", buttons(),
                  ownFloor()->getScreenPos(static_cast<int>(COUNTER.x), static_cast<int>(COUNTER.y))))
    return false;
  node("layerCooking")->setVisible(!isReady());
  node("layerSelling")->setVisible(isReady());
  truck->getFoodInfo(0)->drawSmallFood(-100, 20, node("layerItem"));
  drawFace(truck->getPrice());
  process();
  return true;
}

void TruckCookingInfoPopup::readyClicked() {
  // The truck itself checks that something is left to sell, and asks for the price.
  m_truck->cookingInstantSell();
}

// Each portion is paid when it is sold, so some of the gold may have come already.
std::string TruckCookingInfoPopup::lossQuestion() const {
  return m_truck->getTouchCnt() > 0
             ? tr("요리를 정말 버리실 건가요?", "Do you really want to throw away the food?")
             : StoveBubble::lossQuestion();
}

void TruckCookingInfoPopup::menuClicked() {
  m_truck->openCookBook();
}
