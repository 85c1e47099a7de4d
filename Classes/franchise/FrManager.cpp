#include "franchise/FrManager.h"

#include "Kelpmoor.h"
#include "engine/system/Log.h"
#include "shop/BubblePopup.h"
#include "shop/Restaurant.h"

namespace {

constexpr int REPORT_INTERVAL = 3600;  // frames
constexpr int SAVE_IN_PLAY = 0;

}  // namespace

void FrManager::Init() {
  m_warInterval = 0;
  m_isEnabled = true;
}

bool FrManager::isPlayerBusy() const {
  return ownRestaurant()->isBusy() || m_kelpmoor->isBackKeyObject() || openedPopup<BubblePopup>() ||
         m_kelpmoor->isSpinnerEnabled();
}

void FrManager::checkUpdate() {
  if (!m_isEnabled || !m_kelpmoor->checkLock() || isPlayerBusy()) return;
  if (++m_warInterval < REPORT_INTERVAL) return;
  m_warInterval = 0;
  if (Request* report = m_kelpmoor->reportEarnings(SAVE_IN_PLAY)) {
    m_kelpmoor->m_bLock = true;
    askServer(report, this, &FrManager::onUpdateShopCompleted, Wait::UNNOTICED);
  }
}

void FrManager::onUpdateShopCompleted(const Request& answered) {
  engine::log("yoskakelpmoor2: FrManager:onUpdateShopCompleted. result:%d", answered.isGranted());
  m_isEnabled = answered.isGranted();
  m_kelpmoor->onUpdateShopCompleted(answered);
}
