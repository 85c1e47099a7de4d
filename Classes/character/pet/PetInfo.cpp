#include "character/pet/PetInfo.h"

#include "Kelpmoor.h"
#include "rules/Sales.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"

namespace {

constexpr int TIP_PET = 0;  // makes guests tip more

}  // namespace

int PetInfo::levelAfter(int touches, int level) {
  const auto& levels = m_kelpmoor->shopInfoManager->petLevels();
  const int last = static_cast<int>(levels.size()) - 1;
  if (level >= last) return level;
  int reached = 0;
  while (reached < last && levels[reached + 1].cnt <= touches) ++reached;
  return reached;
}

void PetInfo::setTouchCnt(int count) {
  m_touchCnt = count;
  upgradeLevel = levelAfter(count, upgradeLevel);
  if (id == TIP_PET && shop) shop->setTipBonus((upgradeLevel + 1) * rules::TIP_OF_PET_LEVEL);
}
