#include "deco/CashierDeco.h"

#include "Kelpmoor.h"
#include "common/Option.h"
#include "shop/Shop.h"

CashierDeco::CashierDeco(int onFloor) : ItemInfo(onFloor), cashier(engine::make<CashierInfo>()) {
  cashier->floor = onFloor;
  cashier->counter = this;
}

CashierDeco::CashierDeco(int onFloor, DecoKind ofKind, int id)
    : ItemInfo(onFloor, ofKind, id), cashier(engine::make<CashierInfo>()) {
  cashier->floor = onFloor;
  cashier->counter = this;
}

void CashierDeco::drawItem(Shop* shop) {
  cashier->shop = shop;
  ItemInfo::drawItem(shop);
}

void CashierDeco::resetPosition() {
  ItemInfo::resetPosition();
  cashier->drawCashier();
}

void CashierDeco::setItemOpacity(int opacity) {
  ItemInfo::setItemOpacity(opacity);
  cashier->setOpacity(static_cast<std::uint8_t>(opacity));
}

bool CashierDeco::takesTouches() const {
  return m_kelpmoor->option->serverTouch == 1;
}
