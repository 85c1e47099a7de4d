/*
 * Fills the upgrade popup for the stair, which has a single level to sell: the title tells whether
 * the repair is running or on offer, the number shows its reward, and the button for gold asks
 * before it starts.
 */
#include "cafe/StairUpgrade.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "shop/CatalogueRecords.h"
#include "user/SaveReason.h"

void StairUpgrade::drawUpgrade() {
  label("labelTitle")
      ->setText(isRunning() ? tr("계단이 수리중입니다.", "The stairs are being repaired.")
                            : tr("계단을 수리하시겠어요?", "Do you want to repair the stairs?"));
  engine::Node* reward = node("layerNumber");
  // Drawn again without this, the number would lie on top of the old one.
  reward->removeAllChildren();
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Left, 250, 218,
                                     thing()->getLevelInfo(1)->exp, reward);
}

void StairUpgrade::goldClicked() {
  m_kelpmoor->qtUtil->playEffect("leave_tip");
  // The question names the first entry of the price, so there has to be one.
  thing()->startUpgrade(tr("계단을 수리하는데\n{} 골드가 사용됩니다.", "Repair the stairs\nfor {} Gold?",
                           thing()->getUpgradePrice().front().count),
                        SaveReason::STAIR);
}
