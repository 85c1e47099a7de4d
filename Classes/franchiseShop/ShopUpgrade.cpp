/*
 * Offers the repair of the clubhouse, with a picture of it broken and one of it repaired, and
 * starts the repair for gold. The title tells whether the repair is already running.
 */
#include "franchiseShop/ShopUpgrade.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "franchiseShop/FranchiseShop.h"
#include "user/SaveReason.h"

bool ShopUpgrade::init(FranchiseShop* house) {
  if (!read("ccb/franchiseShop/shopUpgrade.ccbi", house)) return false;
  label("labelCash")->setText(tr("즉시 완료", "Finish now"));
  sprite("sprBroken")->setPicture(house->getPicture(0));
  // Level 1 is drawn in the skin the owner wears, so the player sees the house as it will stand
  // there.
  sprite("sprShop")->setPicture(house->getPicture(1));
  return true;
}

void ShopUpgrade::drawUpgrade() {
  label("labelTitle")
      ->setText(isRunning()
                    ? tr("프랜차이즈 상점이 수리중입니다.", "The franchise shop is being repaired.")
                    : tr("프랜차이즈 상점을 수리하시겠어요?", "Do you want to repair the franchise shop?"));
  drawSp();
}

void ShopUpgrade::goldClicked() {
  m_kelpmoor->qtUtil->playEffect("leave_tip");
  // The question names the first price only, so the repair must have at least one, and that one in
  // gold.
  thing()->startUpgrade(
      tr("프랜차이즈 상점을 수리하는데\n{} 골드가 사용됩니다.", "Repair the franchise shop\nfor {} Gold?",
         thing()->getUpgradePrice().front().count),
      SaveReason::FRANCHISE_SHOP);
}
