#include <algorithm>

#include "Kelpmoor.h"
#include "character/CharacterInfo.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "shop/MyShop.h"
#include "shop/ShopInfoManager.h"
#include "user/UpgradeManager.h"
#include "user/UserManager.h"

namespace {

// What the server and the news call each kind's training. Pets learn by being fed.
struct Training {
  int category, cafeCategory;
  int news;
};
constexpr Training TRAININGS[] = {
    {UPGRADE_CHEF, UPGRADE_CAFE_CHEF, 0},        // KIND_CHEF
    {UPGRADE_CASHIER, UPGRADE_CAFE_CASHIER, 2},  // KIND_CASHIER
    {UPGRADE_SERVER, UPGRADE_SERVER, 1},         // KIND_SERVER
    {},                                          // KIND_PET
    {UPGRADE_MANAGER, UPGRADE_MANAGER, 9},       // KIND_MANAGER
};

}  // namespace

void CharacterInfo::drawTimer(engine::Layer* text, engine::Sprite* gauge) const {
  if (!upgrading) return;
  drawUpgradeTimer(m_kelpmoor->shopInfoManager->getCharacterUpgradeInfo(getFloor(), kind, upgradeLevel + 1),
                   text, gauge);
}

void CharacterInfo::processTraining() {
  Figure& shown = shownFigure();
  front.showTimer(upgrading && &shown == &front);
  back.showTimer(upgrading && &shown == &back);
  if (!upgrading) return;
  const int left = getRemainingTime();
  if (left > 0 || m_kelpmoor->isSpinnerEnabled()) {
    if (left != shown.drawnTime) drawTimer(shown.layerTimerNumber, shown.sprGauge);
    shown.drawnTime = left;
    return;
  }
  upgrading = false;
  if (!m_upgradeManager) m_upgradeManager = engine::make<UpgradeManager>();
  m_upgradeManager->setHttpRequestCallback(this, &CharacterInfo::onUpgradeCompleted);
  const Training& training = TRAININGS[kind];
  m_upgradeManager->upgradeComplete(getFloor() == 1 ? training.cafeCategory : training.category, id, 0, 0);
}

void CharacterInfo::onUpgradeCompleted(bool ok) {
  if (ok) {
    setUpgrade(0);
  } else {
    m_kelpmoor->showError(m_kelpmoor->myShop, POPUP_CONFIRM, m_upgradeManager->getErrMsg(),
                          m_upgradeManager->getResult());
  }
}

void CharacterInfo::setUpgrade(int delay) {
  const ShopInfoManager& catalogue = *m_kelpmoor->shopInfoManager;
  const UpgradeInfo* before = catalogue.getCharacterUpgradeInfo(getFloor(), kind, upgradeLevel);
  const UpgradeInfo* now = catalogue.getCharacterUpgradeInfo(getFloor(), kind, ++upgradeLevel);
  if (const Figure& shown = shownFigure(); shown.isVisible()) {
    m_kelpmoor->qtGraphics->setPopout(Figure::FOOT.x, Shop::TILE_HEIGHT + 40, shown.node);
  }
  if (MyShop* main = m_kelpmoor->myShop) {
    main->showUpgrade(before, now, TRAININGS[kind].news, upgradeLevel, delay);
  }
}
