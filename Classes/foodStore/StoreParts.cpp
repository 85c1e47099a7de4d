/*
 * Describes the store's parts to the popups that sell them, as texts and functions rather than as
 * classes. storeParts() is the general trade in single parts; the two missingFor functions
 * describe what one purpose still lacks. Shelves and a larger cafe use the same parts, so both go
 * through missingFor() and end in the same request of FoodStoreManager.
 */
#include "foodStore/StoreParts.h"

#include "Kelpmoor.h"
#include "common/Text.h"
#include "deco/Expansion.h"
#include "foodStore/FoodStore.h"
#include "foodStore/FoodStoreManager.h"
#include "shop/CatalogueRecords.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

namespace {

// The parts have two uses, and both must be over: the store's upgrades and the cafe's growth to 16
// by 16. Without a store or a cafe it isn't finished.
bool isFinished() {
  constexpr int largest = 16;
  const FoodStore* store = FoodStoreManager::building();
  const Shop* cafe = ownFloor(1);
  return store && store->checkUpgradeCompleted() && cafe && cafe->sizeH == largest && cafe->sizeV == largest;
}

}  // namespace

const PartTrade& storeParts() {
  // One record for the whole program, which makes the returned reference valid at any time. Its
  // functions capture nothing and look up the manager when they are called.
  static constexpr PartTrade trade{
      .first = rules::STORE_PART,
      .forDiamonds = true,
      .offer = {"확장/식재료 상점 부품을 구매하시겠어요?", "Buy an expansion/ingredient store part?"},
      .collected = {"식재료 상점 부품 수집 완료", "Ingredient store parts collection completed."},
      .finished = {"확장/식재료 상점 업그레이드 완료", "Expansion/Food Store Upgrade Completed."},
      .enough = {"식재료 상점 부품 수집이 완료되었습니다.", "Ingredient store parts collection completed"},
      .completed = {"확장/식재료 상점 부품 수집 완료", "Expansion/Food Store Parts Collection completed."},
      .forViroru = "Buy 1 {}\nwith {} Viroru?",
      .forDiamond = "Buy 1 {}\nfor {} Diamond{s}?",
      .isUseful = [](int kind) { return m_kelpmoor->foodStoreManager->checkItemCnt(kind); },
      .isFinished = isFinished,
      .buyOne =
          [](int kind, rules::Good currency) {
            return m_kelpmoor->foodStoreManager->buyFoodStorePartsOne(kind, currency);
          },
  };
  return trade;
}

// Exactly one of shelf and expansion is a real number; the other is -1, which tells the request
// what the parts are for.
static MissingParts missingFor(const char* title, int shelf, int expansion, int needed) {
  return {.needed = needed,
          .title = title,
          .forViroru = PARTS_FOR_VIRORU,
          .forDiamonds = PARTS_FOR_DIAMONDS,
          .request = [=](const std::vector<int>& missing, rules::Good currency) {
            // Runs when the player pays, long after this function has returned, so shelf and
            // expansion are captured by value. It needs a count for each of the three kinds.
            return m_kelpmoor->foodStoreManager->buyFoodStoreParts(
                shelf, expansion, {missing[0], missing[1], missing[2]}, currency == rules::DIAMOND);
          }};
}

MissingParts missingForShelf(int shelf, int needed) {
  return missingFor(tr("식재료 상점 부품이 필요합니다.", "You need more food store parts."), shelf, -1,
                    needed);
}

MissingParts missingForExpansion(const ExpandInfo& step) {
  // The step's own record says how many parts it takes.
  return missingFor(tr("확장 부품이 필요합니다.", "You need more expansion parts."), -1,
                    expansionNumber(step), step.item);
}
