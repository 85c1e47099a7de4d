/*
 * Supplies the general parts popups with what is special about the truck: texts, which kinds are
 * still of use, when collecting is over, and the requests that buy parts.
 */
#include "foodTruck/TruckParts.h"

#include "Kelpmoor.h"
#include "common/Text.h"
#include "foodTruck/FoodTruck.h"
#include "foodTruck/FoodTruckManager.h"
#include "rules/Truck.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/UserManager.h"

const PartTrade& truckParts() {
  // The functions capture nothing, so that the trade can be a constant; they look up the managers
  // and the truck at each call.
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
            // Any currency other than a scroll is sent as a purchase for viroru.
            return m_kelpmoor->foodTruckManager->buyFoodTruckItem(kind, currency == rules::SCROLL);
          },
  };
  return trade;
}

MissingParts missingForTruck(int needed) {
  return {.needed = needed,
          .title = tr("트럭 부품이 필요합니다.", "You need more truck parts."),
          .forViroru = {"필요한 트럭 부품을 구입하는데\n{} 가리비가 사용됩니다.",
                        "Buy the missing parts \nfor {} Viroru?"},
          .request = [](const std::vector<int>& missing, rules::Good) {
            // Buys all missing parts in one request. It reads three entries by index, so the list
            // needs one for each kind, in the order of the kinds. The currency is ignored here.
            return m_kelpmoor->userManager->buyTruckParts(missing[0], missing[1], missing[2]);
          }};
}
