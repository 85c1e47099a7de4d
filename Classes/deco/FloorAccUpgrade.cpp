#include <utility>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "deco/FloorAcc.h"
#include "foodStorage/FoodStorageManager.h"
#include "gacha/GachaManager.h"
#include "shop/MyShop.h"
#include "user/UpgradeManager.h"

const UpgradeInfo* FloorAcc::getLevelInfo(int level) const {
  if (itemId == FOOD_STORAGE) return m_kelpmoor->foodStorageManager->getFoodStorageUpgradeInfo(level, floor);
  return itemId == LOTTERY_MACHINE ? m_kelpmoor->gachaManager->getUpgradeInfo(level) : nullptr;
}

int FloorAcc::getLevelSp() const {
  const UpgradeInfo* level = getLevelInfo(upgradeLevel);
  return level ? level->sp : 0;
}

void FloorAcc::process() {
  if (m_kelpmoor->m_bVisiting) return;
  if (m_layerTimer) m_layerTimer->setVisible(upgrading);
  if (!upgrading) return;
  const int left = getRemainingTime();
  if (left > 0 || m_kelpmoor->isSpinnerEnabled()) {
    if (left != std::exchange(m_drawnTime, left)) {
      drawUpgradeTimer(getLevelInfo(upgradeLevel + 1), m_layerTimerNumber, m_sprGauge);
    }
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
