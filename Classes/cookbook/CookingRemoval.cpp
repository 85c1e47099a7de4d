/*
 * Removes a dish once the server has agreed, then pays any refund.
 */
#include "cookbook/CookingRemoval.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "effect/NumberInfo.h"
#include "network/Request.h"
#include "rules/Goods.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

void CookingRemoval::send() {
  askServer(m_stove->requestRemoval(*m_cooking, m_refund), this, &CookingRemoval::onCookingDeleteCompleted);
}

void CookingRemoval::onCookingDeleteCompleted() {
  m_kelpmoor->qtUtil->playEffect("cook_trash");
  // The place is looked up only now, as the dish may have left the stove meanwhile; the refund is
  // paid even then.
  if (const int place = m_stove ? m_stove->indexOf(m_cooking) : -1; place >= 0) m_stove->deleteCooking(place);
  Shop* scene = ownFloor();
  if (!scene || m_refund < 1) return;
  scene->addGold(m_refund);
  NumberInfo::show(scene, rules::GOLD, m_refund, 1);
}
