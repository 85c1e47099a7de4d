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

void CashierDeco::block() {
  mark(Shop::TAKEN);
}

void CashierDeco::unblock() {
  mark(Shop::FREE);
}

void CashierDeco::mark(int value) {
  Shop* shop = m_kelpmoor->getShop2();
  if (!shop) return;
  for (const Tile tile : {getTile(), getCashierPos()}) shop->setMap(tile.y, tile.x, value);
}
