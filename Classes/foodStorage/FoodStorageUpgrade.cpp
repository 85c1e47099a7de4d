/*
 * Runs the popup for a food storage's next level. The level is noted on opening, and drawUpgrade
 * passes it on to the cupboards, the numbers and the skin. Table rows come through levelInfo,
 * which asks for the floor of the window's storage, so a missing next row is what marks the last
 * level. goldClicked starts the upgrade, and workEnded compares the storage with the noted level.
 */
#include "foodStorage/FoodStorageUpgrade.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "foodStorage/FoodStorage.h"
#include "foodStorage/FoodStorageManager.h"
#include "foodStorage/StorageLook.h"
#include "rules/Skins.h"
#include "user/Payment.h"
#include "user/SaveReason.h"

namespace {

// The last levels of the first floor's storage open a skin each.
constexpr const char* SKINS[] = {"deco/DECO_05/DECO_05_18.png", "deco/DECO_05/DECO_05_19.png",
                                 "deco/DECO_05/DECO_05_20.png"};

}  // namespace

bool FoodStorageUpgrade::init(FoodStorage* window) {
  m_window = window;
  // Levels count from 0 here, and texts show one more. With m_level 4 the next level is 5, and
  // both the title and the question in goldClicked say 6.
  m_level = window->storage()->upgradeLevel;
  return read("ccb/foodStorage/food_storage_upgrade.ccbi", window->storage());
}

void FoodStorageUpgrade::workEnded() {
  // Work can end without a higher level; then this popup closes alone and the window behind it
  // stays.
  const bool isPaidFor = thing()->upgradeLevel > m_level;
  closeClicked();
  if (isPaidFor && m_window) m_window->closeClicked();
}

const FoodStorageUpgradeInfo* FoodStorageUpgrade::levelInfo(int level) const {
  return m_kelpmoor->foodStorageManager->getFoodStorageUpgradeInfo(level, m_window->storage()->floor);
}

// --- Looks ---

void FoodStorageUpgrade::drawUpgrade() {
  // Without a next row the popup shows the current level itself, under the title for a completed
  // upgrade.
  const bool hasNext = levelInfo(m_level + 1);
  const int shown = hasNext ? m_level + 1 : m_level;
  label("labelTitle")
      ->setText(!hasNext ? tr("요리 저장고 업그레이드 완료", "Food Storage Upgrade Completed!")
                : isRunning() ? tr("요리 저장고를 {}레벨로 업그레이드중",
                                   "Food Storage Upgrading to level {}", shown + 1)
                              : tr("요리 저장고를 {}레벨로 업그레이드 하시겠어요?",
                                   "Food Storage Upgrade to level {}?", shown + 1));
  label("labelLevel")->setText(tr("레벨 {}", "Level {}", shown + 1));
  drawCupboards(shown, sprite("sprItem"), sprite("sprItem2"));
  drawNumbers();
  drawSkin();
}

void FoodStorageUpgrade::drawNumbers() const {
  constexpr int slotsY = 430;
  constexpr int capacityY = 330;
  constexpr int rewardsY = 218;
  const FoodStorageManager& storages = *m_kelpmoor->foodStorageManager;
  const int floor = m_window->storage()->floor;
  const FoodStorageUpgradeInfo* now = levelInfo(m_level);
  const FoodStorageUpgradeInfo* next = levelInfo(m_level + 1);
  engine::Node* layer = node("layerNumber");
  layer->removeAllChildren();
  const auto draw = [&](NumberType style, engine::Align align, int x, int y, int value) {
    const std::string text = (style == NumberType::YELLOW ? "+" : "") + QtUtil::getDecimalFormat(value);
    return m_kelpmoor->qtGraphics->drawNumber(style, align, x, y, text, layer);
  };
  draw(NumberType::WHITE, engine::Align::Right, 770, slotsY, storages.getSlotNumber(*now, floor));
  draw(NumberType::WHITE, engine::Align::Right, 770, capacityY, storages.getCapacity(*now, floor));
  // The result serves as the width of this number: 60 puts the yellow gain beside it at x 280.
  const int reputation = draw(NumberType::WHITE, engine::Align::Left, 220, rewardsY, now->sp);
  node("layerExp")->setVisible(next);
  if (!next) return;
  // Slots, capacity and reputation show the difference between the levels, so 12 slots now and 14
  // next give +2. The exp further down is the next row's whole amount.
  draw(NumberType::YELLOW, engine::Align::Left, 800, slotsY,
       storages.getSlotNumber(*next, floor) - storages.getSlotNumber(*now, floor));
  draw(NumberType::YELLOW, engine::Align::Left, 800, capacityY,
       storages.getCapacity(*next, floor) - storages.getCapacity(*now, floor));
  draw(NumberType::YELLOW, engine::Align::Left, 220 + reputation, rewardsY, next->sp - now->sp);
  draw(NumberType::YELLOW, engine::Align::Left, 436, rewardsY, next->exp);
}

void FoodStorageUpgrade::drawSkin() const {
  // Index of the skin that the next level opens. If the first skin came with level 17, m_level 16
  // would give 0 and 18 the last picture, 2; m_level 15 gives -1 and hides the layer.
  const int skin = m_level + 1 - rules::levelForStorageSkin(1);
  const bool opensOne =
      m_window->storage()->floor == 0 && levelInfo(m_level + 1) && skin >= 0 && skin < std::ssize(SKINS);
  node("layerSkin")->setVisible(opensOne);
  if (opensOne) sprite("sprSkin")->setPicture(SKINS[skin]);
}

// --- The player ---

void FoodStorageUpgrade::goldClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  const rules::Amount price = thing()->getUpgradePrice().front();
  thing()->startUpgrade(
      tr("요리 저장고를 {}레벨로 업그레이드하는데\n{}{이} 사용됩니다.\n\n업그레이드 하시겠어요?",
         "Upgrade food storage\nto level {}\nwith {}?", m_level + 2, textOf({price})),
      SaveReason::FOOD_STORAGE);
}
