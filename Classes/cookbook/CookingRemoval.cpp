#include "cookbook/CookingRemoval.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "deco/OvenDeco.h"
#include "effect/NumberInfo.h"
#include "shop/MyShop.h"

void CookingRemoval::send() {
  m_kelpmoor->showSpinner(m_kelpmoor->myShop, true);
  setHttpRequestCallback(this, &CookingRemoval::onCookingDeleteCompleted);
  CookingDelete(m_cooking, m_oven->chef->getName(), m_refund, m_oven->floor);
}

void CookingRemoval::onCookingDeleteCompleted(bool ok) {
  MyShop* shop = m_kelpmoor->myShop;
  m_kelpmoor->showSpinner(shop, false);
  if (!ok) {
    m_kelpmoor->showError(shop, POPUP_CONFIRM, getErrMsg(), getResult());
    return;
  }
  m_kelpmoor->qtUtil->playEffect("cook_trash");
  if (const int index = m_oven ? m_oven->indexOf(m_cooking) : -1; index >= 0) {
    m_oven->changeEndTime(index);
    m_oven->removeCookingInfo(index);
  }
  if (!shop || m_refund < 1) return;
  shop->addGold(m_refund);
  NumberInfo::show(shop, NUMBER_GOLD, m_refund, 1);
}
