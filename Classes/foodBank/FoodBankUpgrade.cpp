/*
 * Offers the food bank's repair with a picture of the house before and after, what the repair
 * earns, and a question before the gold is spent. The same popup serves while the repair runs,
 * when drawUpgrade changes the title.
 */
#include "foodBank/FoodBankUpgrade.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "foodBank/FoodBank.h"
#include "shop/CatalogueRecords.h"
#include "user/SaveReason.h"

bool FoodBankUpgrade::init(FoodBank* bank) {
  if (!read("ccb/foodBank/foodBankUpgrade.ccbi", bank,
            engine::Bindings().selector("infoClicked", this, &FoodBankUpgrade::infoClicked)))
    return false;
  sprite("sprBroken")->setPicture(bank->getPicture(0));
  sprite("sprRepaired")->setPicture(bank->getPicture(1));
  return true;
}

void FoodBankUpgrade::drawUpgrade() {
  label("labelTitle")
      ->setText(isRunning() ? tr("푸드뱅크가 수리중입니다.", "The food bank is being repaired.")
                            : tr("푸드뱅크를 수리하시겠어요?", "Do you want to repair the food bank?"));
  constexpr int y = 218;
  // Level 1 is the repaired house. The result is dereferenced at once, so the bank must have an
  // entry for that level.
  const UpgradeInfo& repaired = *thing()->getLevelInfo(1);
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  engine::Node* rewards = node("layerNumber");
  // Numbers are added as new nodes, so the old ones go first or a second drawing would lie over
  // them.
  rewards->removeAllChildren();
  graphics.drawNumber(NumberType::WHITE, engine::Align::Left, 243, y, repaired.sp, rewards);
  graphics.drawNumber(NumberType::WHITE, engine::Align::Left, 429, y, repaired.exp, rewards);
}

void FoodBankUpgrade::goldClicked() {
  m_kelpmoor->qtUtil->playEffect("leave_tip");
  // The question names the first entry of the price, so the price list must not be empty.
  thing()->startUpgrade(tr("푸드뱅크를 수리하는데\n{} 골드가 사용됩니다.",
                           "Repair the food bank\nfor {} Gold?", thing()->getUpgradePrice().front().count),
                        SaveReason::FOOD_BANK);
}

void FoodBankUpgrade::infoClicked() {
  m_kelpmoor->qtUtil->openFoodBankHelp();
}
