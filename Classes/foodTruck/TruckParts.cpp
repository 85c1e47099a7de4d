#include "foodTruck/TruckParts.h"

#include "Kelpmoor.h"
#include "foodTruck/FoodTruck.h"
#include "foodTruck/FoodTruckManager.h"
#include "parts/PartTrade.h"
#include "rules/Truck.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

const PartTrade& truckParts() {
  static constexpr PartTrade trade{
      .first = rules::TRUCK_PART,
      .forDiamonds = false,
      .offer = {"푸드트럭 부품을 구매하시겠어요?", "Buy a food truck part?"},
      .collected = {"푸드트럭 부품 수집 완료", "Collection completed"},
      .finished = {"푸드트럭 업그레이드 완료", "Food Truck Upgrade Completed"},
      .forViroru = "Buy 1 {}\nfor {} Viroru?",
      .isUseful = [](int kind) { return m_kelpmoor->foodTruckManager->checkItemCnt(kind); },
      .isFinished = [] { return ownFloor()->thing<FoodTruck>()->upgradeLevel == rules::TRUCK_LEVELS; },
      .buyOne =
          [](int kind, rules::Good currency) {
            return m_kelpmoor->foodTruckManager->buyFoodTruckItem(kind, currency == rules::SCROLL);
          },
  };
  return trade;
}
