/*
 * Shows what the pantry's next level brings and takes, and starts the upgrade when the parts are
 * there. m_level is the level at opening and stays fixed, so the texts refer to it and workEnded
 * can tell by it whether the building has moved on. PantryManager supplies the table of levels,
 * pantryParts the trade, and the FloorAcc does the upgrade itself.
 */
#include "pantry/PantryUpgrade.h"

#include "Kelpmoor.h"
#include "collection/CollectionShop.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "pantry/Pantry.h"
#include "pantry/PantryManager.h"
#include "pantry/PantryParts.h"
#include "user/SaveReason.h"

namespace {

const PantryUpgradeInfo* levelInfo(int level) {
  return m_kelpmoor->pantryManager->getUpgradeInfo(level);
}

}  // namespace

bool PantryUpgrade::init(Pantry* window) {
  m_window = window;
  m_level = window->pantry()->upgradeLevel;
  return read("ccb/pantry/pantry_upgrade.ccbi", window->pantry(),
              engine::Bindings().selector("buyPartsClicked", this, &PantryUpgrade::buyPartsClicked));
}

void PantryUpgrade::drawUpgrade() {
  constexpr int capacityY = 356;
  constexpr int rewardsY = 218;
  const PantryUpgradeInfo* now = levelInfo(m_level);
  // Null at the last level: the title then says that the work is complete, and the parts and gains
  // are left out. Levels count from 0, so at m_level 0 the next one is shown as level 2.
  const PantryUpgradeInfo* next = levelInfo(m_level + 1);
  label("labelTitle")
      ->setText(!next ? tr("식재료 저장고 업그레이드 완료", "Pantry Upgrade Completed!")
                : isRunning()
                    ? tr("식재료 저장고를 {}레벨로 업그레이드중", "Pantry Upgrading to level {}", m_level + 2)
                    : tr("식재료 저장고를 {}레벨로 업그레이드 하시겠어요?", "Pantry upgrade to level {}?",
                         m_level + 2));
  engine::Node* layer = node("layerNumber");
  layer->removeAllChildren();
  const auto draw = [&](NumberType style, engine::Align align, int x, int y, int value) {
    const std::string text = (style == NumberType::YELLOW ? "+" : "") + QtUtil::getDecimalFormat(value);
    return m_kelpmoor->qtGraphics->drawNumber(style, align, x, y, text, layer);
  };
  // This figure includes what the skill and the whales add, while the yellow one beside it is the
  // plain difference in the table: 100 and 150 give "+50".
  draw(NumberType::WHITE, engine::Align::Right, 300, capacityY, m_kelpmoor->pantryManager->getCapacity());
  // draw returns the width of the number, so the yellow gain can follow it directly: a width of 40
  // puts it at x 260.
  const int reputation = draw(NumberType::WHITE, engine::Align::Left, 220, rewardsY, now->sp);
  node("layerParts")->setVisible(next);
  node("layerExp")->setVisible(next);
  if (!next) return;
  draw(NumberType::YELLOW, engine::Align::Left, 312, capacityY, next->storage - now->storage);
  draw(NumberType::YELLOW, engine::Align::Left, 220 + reputation, rewardsY, next->sp - now->sp);
  draw(NumberType::YELLOW, engine::Align::Left, 436, rewardsY, next->exp);
  drawPartsInfo();
}

void PantryUpgrade::workEnded() {
  // With 2 at opening, a building at 3 has reached the new level and both windows close. If it is
  // still at 2, only this popup does.
  const bool isPaidFor = thing()->upgradeLevel > m_level;
  closeClicked();
  if (isPaidFor && m_window) m_window->closeClicked();
}

// Those of an upgrade that runs are gone already.
void PantryUpgrade::drawPartsInfo() {
  // Needs a next level; drawUpgrade returns before this call when there is none.
  drawPartsHeld(pantryParts(), isRunning() ? 0 : levelInfo(m_level + 1)->item, node("layerPartsNumber"));
}

void PantryUpgrade::goldClicked() {
  const PantryUpgradeInfo& next = *levelInfo(m_level + 1);
  if (!hasParts(pantryParts(), next.item)) {
    m_kelpmoor->qtUtil->playEffect("pop_out");
    // The tap ends with the offer of the missing parts. Buying them redraws the numbers but
    // doesn't start the upgrade, so the player has to tap again.
    openPopupOver<PartsPopup>(this, pantryParts(), missingForPantry(next.item),
                              engine::Callback<>(this, &PantryUpgrade::drawPartsInfo));
    return;
  }
  thing()->startUpgrade(
      tr("식재료 저장고를 {}레벨로 업그레이드하는데\n{}골드가 사용됩니다.\n\n업그레이드 하시겠어요?",
         "Upgrade the pantry\nto level {}\nwith {} Gold?", m_level + 2, next.gold),
      SaveReason::PANTRY);
}

void PantryUpgrade::buyPartsClicked() {
  showParts(this, rules::PANTRY_PART);
}
