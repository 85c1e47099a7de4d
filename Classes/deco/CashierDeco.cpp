#include "deco/CashierDeco.h"

#include "Kelpmoor.h"
#include "shop/Shop.h"

namespace {

// Seen from the counter's tile, by its direction: where the cashier stands; guests pay on the other side.
constexpr Tile BEHIND[4] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};

}  // namespace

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
  ItemInfo::drawItem(shop);
  cashier->shop = shop;
  cashier->drawCashier();
}

Tile CashierDeco::getCashierPos() const {
  const Tile step = BEHIND[direction % 4];
  return {tileX + step.x, tileY + step.y};
}

Tile CashierDeco::getFrontPos() const {
  const Tile step = BEHIND[direction % 4];
  return {tileX - step.x, tileY - step.y};
}

void CashierDeco::block() {
  const Tile behind = getCashierPos();
  ItemInfo::block();
  if (Shop* shop = m_kelpmoor->getShop2()) shop->setMap(behind.y, behind.x, Shop::TAKEN);
}

void CashierDeco::unblock() {
  const Tile behind = getCashierPos();
  ItemInfo::unblock();
  if (Shop* shop = m_kelpmoor->getShop2()) shop->setMap(behind.y, behind.x, Shop::FREE);
}
