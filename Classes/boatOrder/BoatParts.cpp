#include "boatOrder/BoatParts.h"

#include "Kelpmoor.h"
#include "boatOrder/BoatOrder.h"
#include "boatOrder/BoatOrderManager.h"
#include "parts/PartTrade.h"
#include "rules/Boat.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

namespace {

BoatOrder& boat() {
  return *ownFloor()->thing<BoatOrder>();
}

}  // namespace

const PartTrade& boatParts() {
  static constexpr PartTrade trade{
      .first = rules::BOAT_PART,
      .forDiamonds = false,
      .offer = {"보트 부품을 구매하시겠어요?", "Buy a boat item?"},
      .collected = {"보트 부품 수집 완료", "Collection completed"},
      .finished = {"보트 업그레이드 완료!", "Boat Upgrade Completed!"},
      .forViroru = "Buy 1 {}\nfor {} viroru?",
      .isUseful = [](int kind) { return boat().needsItem(kind); },
      .isFinished = [] { return boat().upgradeLevel == rules::BOAT_LEVELS; },
      .buyOne =
          [](int kind, rules::Good currency) {
            return m_kelpmoor->boatOrderManager->buyBoatItem(kind, currency == rules::SCROLL);
          },
  };
  return trade;
}
