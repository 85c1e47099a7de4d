/*
 * Shows a shelf's present and next level side by side and starts the upgrade. goldClicked() first
 * looks for the parts: if some are missing, it opens the popup that sells them, otherwise it hands
 * over to the shelf's startUpgrade(). The popup isn't told of the result; process() compares the
 * shelf's level with the one at opening, redraws the window behind and closes.
 */
#include "foodStore/FoodStoreUpgrade.h"

#include "Kelpmoor.h"
#include "collection/CollectionShop.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "foodStore/FoodStoreManager.h"
#include "foodStore/FoodStoreShelf.h"
#include "foodStore/FoodStoreShelfInfo.h"
#include "foodStore/StoreParts.h"
#include "parts/PartsPopup.h"
#include "shop/ShopInfoManager.h"
#include "user/SaveReason.h"

bool FoodStoreUpgrade::init(FoodStoreShelf* window, FoodStoreShelfInfo* shelf) {
  const FoodStoreManager& store = *m_kelpmoor->foodStoreManager;
  const FoodStoreUpgradeInfo* next = store.getUpgradeInfo(shelf->upgradeLevel + 1);
  // At the last level there is nothing to sell, and the popup doesn't open.
  if (!next || !read("ccb/foodStore/food_store_upgrade.ccbi",
                     engine::Bindings()
                         .selector("goldClicked", this, &FoodStoreUpgrade::goldClicked)
                         .selector("buyPartsClicked", this, &FoodStoreUpgrade::buyPartsClicked)))
    return false;
  m_window = window;
  m_shelf = shelf;
  // The level at opening stays fixed here, both as the base for the next one and as the mark by
  // which process() sees the change.
  m_level = shelf->upgradeLevel;
  label("labelTitle")->setText(tr("{}{을} 업그레이드 하시겠어요?", "Upgrade the {}?", shelf->getName()));
  const int stock = store.getMaxStock(shelf->number());
  // Stored levels count from 0: for level 0 the player reads 1 and 2.
  label("labelLevel1")->setText(tr("레벨 {}", "Level {}", m_level + 1));
  label("labelLevel2")->setText(tr("레벨 {}", "Level {}", m_level + 2));
  label("labelStock1")->setText(tr("최대 재고 {}", "Stock {}", stock));
  // A level adds one to the largest stock, so 5 becomes 6.
  label("labelStock2")->setText(tr("최대 재고 {}", "Stock {}", stock + 1));
  // The shelf's first two ingredients stand for all of it, each in the picture of both levels:
  // place 0 goes to sprItemNow1 and sprItemNext1.
  for (const int place : {0, 1}) {
    const IngredientInfo* shown = m_kelpmoor->shopInfoManager->getIngredientInfo(shelf->number(), place);
    if (!shown) continue;
    for (const char* side : {"Now", "Next"})
      sprite("sprItem" + std::string(side) + std::to_string(place + 1))->setPicture(shown->file);
  }
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Left, 250, 214, next->exp,
                                     node("layerNumber"));
  drawPrice("sprGold", next->gold, NumberType::LARGE_WHITE);
  drawPartsInfo();
  return true;
}

void FoodStoreUpgrade::process() {
  if (m_shelf->upgradeLevel == m_level) return;
  // The window is held weakly and may be gone before the popup.
  if (m_window) m_window->drawShelf();
  closeClicked();
}

void FoodStoreUpgrade::drawPartsInfo() {
  // The record exists, as init() refuses a shelf without a next level and m_level doesn't change
  // afterwards.
  drawPartsHeld(storeParts(), m_kelpmoor->foodStoreManager->getUpgradeInfo(m_level + 1)->item,
                node("layerPartsNumber"));
}

void FoodStoreUpgrade::goldClicked() {
  const FoodStoreUpgradeInfo& next = *m_kelpmoor->foodStoreManager->getUpgradeInfo(m_level + 1);
  if (!hasParts(storeParts(), next.item)) {
    m_kelpmoor->qtUtil->playEffect("pop_out");
    // Buying the parts doesn't start the upgrade. Afterwards only the count is drawn again, and
    // the player has to press once more.
    openPopupOver<PartsPopup>(this, storeParts(), missingForShelf(m_shelf->number(), next.item),
                              engine::Callback<>(this, &FoodStoreUpgrade::drawPartsInfo));
    return;
  }
  m_shelf->startUpgrade(
      tr("{}{을} {}레벨로 업그레이드하는데\n{}골드가 사용됩니다.\n\n업그레이드 하시겠어요?",
         "Upgrade the {}\nto level {}\nwith {} Gold?", m_shelf->getName(), m_level + 2, next.gold),
      SaveReason::FOOD_STORE_SHELF);
}

void FoodStoreUpgrade::buyPartsClicked() {
  showParts(this, rules::STORE_PART);
}
