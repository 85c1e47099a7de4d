#include "user/Upgradable.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "shop/CatalogueRecords.h"
#include "user/UserManager.h"

int Upgradable::getRemainingTime() const {
  return std::max(static_cast<int>(upgradeEndTime - m_kelpmoor->userManager->getServerTimeSecs()), 0);
}

void Upgradable::drawUpgradeTimer(const UpgradeInfo* next, engine::Node* text, engine::Sprite* gauge) const {
  const int whole = next ? next->upgradeTime * 60 : 0;
  const int left = getRemainingTime();
  m_kelpmoor->qtGraphics->drawTimer(gauge,
                                    whole > 0 ? 1 - static_cast<float>(left) / static_cast<float>(whole) : 1,
                                    m_kelpmoor->qtUtil->getRemainTime(left), text);
}
