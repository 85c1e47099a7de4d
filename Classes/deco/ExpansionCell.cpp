/*
 * Draws one floor size as a cell of the shop, with its price, its reputation and whatever still
 * locks it, and passes a click on to offerExpansion. The look is settled once in init, from the
 * floor and player as they are then, while the click checks the conditions anew.
 */
#include "deco/ExpansionCell.h"

#include "Kelpmoor.h"
#include "character/manager/ManagerInfo.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "deco/Expansion.h"
#include "shop/CatalogueRecords.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/Payment.h"
#include "user/UserInfo.h"

namespace {

// The size with this sum, such as 8x7, has expansion number 0, so there is no earlier size to
// compare it with.
constexpr int WITHOUT_STEP_BEFORE = 15;  // tiles along both walls

}  // namespace

bool ExpansionCell::init(const ExpandInfo* step) {
  // Only the pointer is kept for the later click, so the record must outlive the cell.
  m_step = step;
  if (!read("ccb/decoShop/expandItem.ccbi")) return false;
  const Shop& floor = *ownRestaurant()->shown();
  const bool isDone = isExpandedTo(floor, *step);
  const int manager = floor.manager ? floor.manager->getUpgradeLevel() + 1 : 0;
  label("labelName")->setText(tr("{}x{} 확장", "{}x{} Expansion", step->h, step->v));
  sprite("sprExpand")->setFlippedX(step->h == step->v);
  node("layerSoldOut")->setVisible(isDone);

  // At most one lock is shown. The shop level comes first, and the manager's level counts only on
  // floor 1.
  const char* lock = nullptr;
  if (player().level < step->level) {
    lock = "layerLevelLock";
    drawNumber(lock, 68, 312, step->level, engine::Align::Left);
  } else if (floor.number() == 1 && manager < step->mgrLevel) {
    lock = "layerMgrLock";
    drawNumber(lock, 68, 312, step->mgrLevel, engine::Align::Left);
  }
  if (lock) node(lock)->setVisible(true);
  if (lock || isDone) drawGrey();

  // What the floor brings now, and what comes on top.
  if (step->h + step->v != WITHOUT_STEP_BEFORE && !isDone) {
    // The step's sp is the total. With sp 50 and plusSp 10 the cell shows 40 and +10 below it; a
    // finished or first size shows just 50.
    drawNumber("layerNumber", 258, 256, step->sp - step->plusSp, engine::Align::Right);
    m_kelpmoor->qtGraphics->drawNumber(NumberType::YELLOW, engine::Align::Right, 258, 230,
                                       "+" + QtUtil::getDecimalFormat(step->plusSp), node("layerNumber"));
  } else {
    drawNumber("layerNumber", 258, 243, step->sp, engine::Align::Right);
  }
  drawExpCashGold(firstPrice(step->diamond, step->cash, step->gold), step->exp);
  return true;
}

void ExpansionCell::onButtonClicked() {
  offerExpansion(*m_step);
}
