/*
 * Answers for one shelf what the upgrade code asks: its name, its levels and the price of the next
 * one. The levels come from FoodStoreManager and are the same for all shelves; only the number and
 * the level reached differ.
 */
#include "foodStore/FoodStoreShelfInfo.h"

#include "Kelpmoor.h"
#include "common/Text.h"
#include "foodStore/FoodStoreManager.h"
#include "rules/Upgrades.h"
#include "shop/Restaurant.h"
#include "user/Rewards.h"

namespace {

// In the order of the shelf numbers, which are used as the index.
constexpr struct {
  const char *korean, *english;
} NAMES[rules::SHELVES] = {{"분말/파우더 판매대", "Flour/Powder Stand"},
                           {"냉장/냉동식품 판매대", "Fridge/Freezer Food Stand"},
                           {"과일/야채 판매대", "Fruit/Vegetable Stand"},
                           {"설탕/시럽/토핑 판매대", "Sugar/Syrup/Topping Stand"},
                           {"건조식품 판매대", "Dehydrated Food Stand"}};

}  // namespace

const char* FoodStoreShelfInfo::getName() const {
  return tr(NAMES[m_number].korean, NAMES[m_number].english);
}

UpgradeItem FoodStoreShelfInfo::getUpgradeItem() const {
  return {rules::UPGRADE_FOOD_STORE, m_number};
}

const UpgradeInfo* FoodStoreShelfInfo::getLevelInfo(int level) const {
  return m_kelpmoor->foodStoreManager->getUpgradeInfo(level);
}

std::vector<rules::Amount> FoodStoreShelfInfo::getUpgradePrice() const {
  const FoodStoreUpgradeInfo* next = m_kelpmoor->foodStoreManager->getUpgradeInfo(upgradeLevel + 1);
  // After the last level there is no record, and the price is an empty list.
  return next ? withParts(next->gold, rules::STORE_PART, next->item) : std::vector<rules::Amount>();
}

// It holds one more of each then.
void FoodStoreShelfInfo::setUpgrade(int delay) {
  m_kelpmoor->foodStoreManager->addUnits(m_number);
  Upgradable::setUpgrade(delay);
  // Read after the level was raised, so the experience is that of the level just reached.
  give(ownFloor(), {{rules::EXP, getLevelInfo(upgradeLevel)->exp}}, {.delay = delay});
}
