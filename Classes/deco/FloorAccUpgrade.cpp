/*
 * Gives the machines on the floor their levels: where the figures come from, what the next level
 * costs, when the timer and the icon are drawn, and what is shown once a level is reached. The
 * level tables belong to three managers, and getLevelInfo picks the one for the item id. It
 * returns null for items without levels, and callers here check for null or pass the result on.
 */
#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "common/QtGraphics.h"
#include "common/Text.h"
#include "deco/FloorAcc.h"
#include "effect/TextInfo.h"
#include "foodStorage/FoodStorageManager.h"
#include "gacha/GachaManager.h"
#include "pantry/PantryManager.h"
#include "pantry/PantryParts.h"
#include "rules/Upgrades.h"
#include "shop/MyShop.h"

UpgradeItem FloorAcc::getUpgradeItem() const {
  // The pantry is named by its kind alone, with id 0; the others are told apart by floor and item
  // id.
  if (itemId == PANTRY) return {rules::UPGRADE_PANTRY, 0};
  return {floor == 1 ? rules::UPGRADE_CAFE_FLOOR_ITEM : rules::UPGRADE_FLOOR_ITEM, itemId};
}

const UpgradeInfo* FloorAcc::getLevelInfo(int level) const {
  if (itemId == FOOD_STORAGE) return m_kelpmoor->foodStorageManager->getFoodStorageUpgradeInfo(level, floor);
  if (itemId == PANTRY) return m_kelpmoor->pantryManager->getUpgradeInfo(level);
  return itemId == LOTTERY_MACHINE ? m_kelpmoor->gachaManager->getUpgradeInfo(level) : nullptr;
}

// The pantry takes parts. For the others diamonds come before all else.
std::vector<rules::Amount> FloorAcc::getUpgradePrice() const {
  if (itemId == PANTRY) {
    // Asked from the pantry's manager directly, since the parts needed are read from
    // PantryUpgradeInfo. If there is no next level, the price is empty.
    const PantryUpgradeInfo* level = m_kelpmoor->pantryManager->getUpgradeInfo(upgradeLevel + 1);
    return level ? withParts(level->gold, rules::PANTRY_PART, level->item) : std::vector<rules::Amount>();
  }
  const UpgradeInfo* next = getLevelInfo(upgradeLevel + 1);
  // A diamond price replaces the rest: a level with 5 diamonds costs just those, even if it also
  // lists gold. With 0 diamonds the general rule of Upgradable applies.
  if (next && next->diamond > 0) return {{rules::DIAMOND, next->diamond}};
  return Upgradable::getUpgradePrice();
}

std::string FloorAcc::getUpgradeName() const {
  if (itemId == PANTRY) return tr("식재료 저장고 업그레이드를", "upgrading the pantry");
  return itemId == FOOD_STORAGE ? tr("요리 저장고 업그레이드를", "upgrading the food storage")
                                : tr("뽑기 머신 업그레이드를", "upgrading the lottery machine");
}

int FloorAcc::getLevelSp() const {
  const UpgradeInfo* level = getLevelInfo(upgradeLevel);
  return level ? level->sp : 0;
}

void FloorAcc::process() {
  if (m_kelpmoor->m_bVisiting) return;
  processUpgrade({m_layerTimer, m_layerTimerNumber, m_sprGauge});
  if (m_sprUpgrade) drawUpgradeIcon();
}

void FloorAcc::drawUpgradeIcon() const {
  const PantryUpgradeInfo* next = m_kelpmoor->pantryManager->getUpgradeInfo(upgradeLevel + 1);
  // Shown only while no upgrade is running and the parts for the next level are there. Gold isn't
  // looked at, so the icon doesn't promise that the level can be paid.
  m_sprUpgrade->setVisible(next && upgradeEndTime == 0 && hasParts(pantryParts(), next->item));
}

void FloorAcc::setUpgrade(int delay) {
  // Comes first, since the lines below take upgradeLevel as the level just reached: at 5,
  // showUpgrade compares the figures of 4 with those of 5.
  Upgradable::setUpgrade(delay);
  if (itemId == PANTRY) count(Action::UPGRADE_PANTRY);
  drawLevel();
  if (m_picture) m_kelpmoor->qtGraphics->setPopout(100, 100, m_picture);
  if (MyShop* restaurant = m_kelpmoor->myShop) {
    restaurant->showUpgrade(getLevelInfo(upgradeLevel - 1), getLevelInfo(upgradeLevel),
                            itemId == FOOD_STORAGE ? MapNews::STORAGE_LEVEL
                            : itemId == PANTRY     ? MapNews::PANTRY_LEVEL
                                                   : MapNews::LOTTERY_LEVEL,
                            upgradeLevel, delay);
    getShop()->calculateSpecialPoint();
  }
}
