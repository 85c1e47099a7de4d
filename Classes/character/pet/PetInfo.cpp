#include "character/pet/PetInfo.h"

#include "Kelpmoor.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"

namespace {

// The pet that makes guests tip more, and how much more, in percent.
constexpr int TIP_PET = 0;
constexpr int TIP_PER_LEVEL = 20;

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
  if (id == TIP_PET && shop) shop->setTipBonus((upgradeLevel + 1) * TIP_PER_LEVEL);
}
