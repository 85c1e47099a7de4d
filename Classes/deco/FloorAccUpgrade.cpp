#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "deco/FloorAcc.h"
#include "foodStorage/FoodStorageManager.h"
#include "gacha/GachaManager.h"
#include "shop/MyShop.h"
#include "user/UpgradeManager.h"

const UpgradeInfo* FloorAcc::getLevelInfo(int level) const {
  if (itemId == FOOD_STORAGE) return m_kelpmoor->foodStorageManager->getFoodStorageUpgradeInfo(level, floor);
  return itemId == LOTTERY_MACHINE ? m_kelpmoor->gachaManager->getUpgradeInfo(level) : nullptr;
}

void FloorAcc::process() {
  if (m_kelpmoor->m_bVisiting) return;
  if (m_layerTimer) m_layerTimer->setVisible(upgrading);
  if (!upgrading) return;
  const int left =
      std::max(0, static_cast<int>(upgradeEndTime - m_kelpmoor->userManager->getServerTimeSecs()));
  if (left > 0 || m_kelpmoor->isSpinnerEnabled()) {
    const UpgradeInfo* next = getLevelInfo(upgradeLevel + 1);
    const int whole = next ? next->upgradeTime * 60 : 0;
    m_kelpmoor->qtGraphics->drawTimer(
        m_sprGauge, whole > 0 ? 1 - static_cast<float>(left) / static_cast<float>(whole) : 1,
        m_kelpmoor->qtUtil->getRemainTime(left), m_layerTimerNumber);
    return;
  }
  upgrading = false;
  if (!m_upgradeManager) m_upgradeManager = engine::make<UpgradeManager>();
  m_upgradeManager->setHttpRequestCallback(this, &FloorAcc::onUpgradeCompleted);
  m_upgradeManager->upgradeComplete(floor == 1 ? UPGRADE_CAFE_FLOOR_ITEM : UPGRADE_FLOOR_ITEM, itemId, 0, 0);
}

void FloorAcc::onUpgradeCompleted(bool ok) {
  if (ok) {
    setUpgrade(0);
  } else {
    m_kelpmoor->showError(m_kelpmoor->myShop, POPUP_CONFIRM, m_upgradeManager->getErrMsg(),
                          m_upgradeManager->getResult());
  }
}

void FloorAcc::setUpgrade(int delay) {
  constexpr int lotteryNews = 5;
  constexpr int storageNews = 6;
  upgrading = false;
  ++upgradeLevel;
  drawLevel();
  if (m_picture) m_kelpmoor->qtGraphics->setPopout(100, 100, m_picture);
  if (MyShop* restaurant = m_kelpmoor->myShop) {
    restaurant->showUpgrade(getLevelInfo(upgradeLevel - 1), getLevelInfo(upgradeLevel),
                            itemId == FOOD_STORAGE ? storageNews : lotteryNews, upgradeLevel, delay);
  }
}
