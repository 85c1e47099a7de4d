/*
 * Supplies what is particular to the pantry's parts to the popups that trade in parts: the words,
 * the goods and the functions to call. Those functions ask PantryManager or the building at the
 * time of the call, so the shared PartTrade holds no state of the game.
 */
#include "pantry/PantryParts.h"

#include "Kelpmoor.h"
#include "common/Text.h"
#include "deco/FloorAcc.h"
#include "pantry/PantryManager.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

namespace {

bool isFinished() {
  const Shop* cafe = ownFloor(1);
  // Finished means that the table has no next level: if the last is 4, a pantry at 4 finds no
  // level 5. Without a cafe or a pantry the answer is false.
  return cafe && cafe->pantry && !cafe->pantry->getLevelInfo(cafe->pantry->upgradeLevel + 1);
}

}  // namespace

const PartTrade& pantryParts() {
  // Static because callers keep its address: BuyParts stores a pointer to the trade for as long as
  // it is open.
  static constexpr PartTrade trade{
      .first = rules::PANTRY_PART,
      .forDiamonds = true,
      .offer = {"식재료 저장고 부품을 구매하시겠어요?", "Buy a pantry part?"},
      .collected = {"식재료 저장고 부품 수집 완료", "Pantry parts collection completed."},
      .finished = {"식재료 저장고 업그레이드 완료", "Pantry Upgrade Completed."},
      .enough = {"식재료 저장고 부품 수집이 완료되었습니다.", "The pantry parts collection completed."},
      .completed = {"식재료 저장고 부품 수집 완료", "Collection completed."},
      .forViroru = "Buy 1 {}\nwith {} Viroru?",
      .forDiamond = "Buy 1 {}\nwith {} Diamond{s}?",
      .isUseful = [](int kind) { return m_kelpmoor->pantryManager->checkItemCnt(kind); },
      .isFinished = isFinished,
      .buyOne =
          [](int kind, rules::Good currency) {
            return m_kelpmoor->pantryManager->buyPantryPartsOne(kind, currency);
          },
  };
  return trade;
}

MissingParts missingForPantry(int needed) {
  return {.needed = needed,
          .title = tr("식재료 저장고 부품이 필요합니다.", "You need more pantry parts."),
          .forViroru = PARTS_FOR_VIRORU,
          .forDiamonds = PARTS_FOR_DIAMONDS,
          .request = [](const std::vector<int>& missing, rules::Good currency) {
            // The list needs a number for each of the three kinds, in their order and with 0 for
            // one that isn't missing. Any currency but diamonds is sent as cash.
            return m_kelpmoor->pantryManager->buyPantryParts({missing[0], missing[1], missing[2]},
                                                             currency == rules::DIAMOND);
          }};
}
