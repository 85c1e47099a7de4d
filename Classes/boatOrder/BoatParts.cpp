/*
 * Describes the boat's parts to the code that trades and collects them: what to call them, when
 * one is useful, and how to buy one or all that are missing. The functions in the table look the
 * dock up on each call, so they follow its present level.
 */
#include "boatOrder/BoatParts.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "boatOrder/BoatOrder.h"
#include "boatOrder/BoatOrderManager.h"
#include "common/Text.h"
#include "rules/Boat.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/UserManager.h"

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

MissingParts missingForBoat(int needed) {
  int missing = 0;
  // A surplus of one kind doesn't make up for another: with 3 needed, and 1, 5 and 3 owned, 2 are
  // missing.
  for (int kind = 0; kind < boatParts().kinds(); ++kind)
    missing += std::max(needed - partsOwned(rules::BOAT_PART + kind), 0);
  return {.needed = needed,
          .title = tr("보트 부품이 {} 개 필요합니다.", "You need {} boat item{s}.", missing),
          .forViroru = {"필요한 보트 부품을 구입하는데\n{} 가리비가 사용됩니다.",
                        "Buy the missing items \nfor {} viroru?"},
          .request = [](const std::vector<int>&, rules::Good) {
            // The list of kinds and the currency aren't passed on.
            return m_kelpmoor->userManager->buyBoatParts();
          }};
}
