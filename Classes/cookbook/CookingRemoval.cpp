#include "cookbook/CookingRemoval.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "cookbook/CookingManager.h"
#include "deco/OvenDeco.h"
#include "effect/NumberInfo.h"
#include "network/Request.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

void CookingRemoval::send() {
  askServer(
      m_kelpmoor->cookingManager->CookingDelete(m_cooking, m_oven->chef->getName(), m_refund, m_oven->floor),
      this, &CookingRemoval::onCookingDeleteCompleted);
}

void CookingRemoval::onCookingDeleteCompleted() {
  m_kelpmoor->qtUtil->playEffect("cook_trash");
  if (const int index = m_oven ? m_oven->indexOf(m_cooking) : -1; index >= 0) {
    m_oven->changeEndTime(index);
    m_oven->removeCookingInfo(index);
  }
  Shop* scene = ownFloor();
  if (!scene || m_refund < 1) return;
  scene->addGold(m_refund);
  NumberInfo::show(scene, NUMBER_GOLD, m_refund, 1);
}
