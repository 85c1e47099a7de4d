/*
 * Fills the repair screen of the broken truck and starts the repair as the truck's first upgrade.
 * The base class reads the layout and draws the shared parts; the texts here depend on whether the
 * repair already runs.
 */
#include "foodTruck/FoodTruckRepair.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "foodTruck/FoodTruck.h"
#include "foodTruck/TruckCookBookInfoManager.h"
#include "user/SaveReason.h"
#include "user/UserManager.h"

bool FoodTruckRepair::init(FoodTruck* truck) {
  return read("ccb/food_truck/truck_repair.ccbi", truck);
}

void FoodTruckRepair::drawUpgrade() {
  label("labelTitle")
      ->setText(isRunning() ? tr("푸드 트럭이 수리중입니다.", "The food truck is being repaired.")
                            : tr("푸드 트럭을 수리하시겠어요?", "Do you want to repair the food truck?"));
  // Dishes 0 and 1 are the pair that level 1 opens. Both are used without a null check, so the
  // book must hold at least two recipes.
  const TruckCookBookInfoManager& book = *m_kelpmoor->userManager->truckCookBookInfoManager;
  label("labelMenu1")->setText(tr("{} 오픈", "{} open", book.getFoodInfo(0)->getName()));
  label("labelMenu2")->setText(tr("{} 오픈", "{} open", book.getFoodInfo(1)->getName()));
  drawSp();
}

void FoodTruckRepair::goldClicked() {
  m_kelpmoor->qtUtil->playEffect("leave_tip");
  // The front of the price list is taken for the gold, so gold must stay its first entry.
  thing()->startUpgrade(tr("푸드 트럭을 수리하는데\n{} 골드가 사용됩니다.",
                           "Repair the food truck\nfor {} Gold?", thing()->getUpgradePrice().front().count),
                        SaveReason::TRUCK_REPAIR);
}
