#include "deco/Cleaner.h"

#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "treasure/Treasure.h"
#include "treasure/TreasureClearing.h"

CountingItem::Count Cleaner::count() const {
  const auto& piles = getShop()->treasureList;
  return {.now = static_cast<int>(piles.size()),
          .most = getShop()->getMaxTreasureCnt(),
          .picture = piles.empty() ? "" : piles.front()->picture()};
}

void Cleaner::balloonClicked() {
  Shop* shop = getShop();
  if (!m_picture) return;
  const engine::Vec2 place = m_picture->position() + BALLOON;
  if (!shop->restaurant->isOwn) {
    if (!shop->treasureList.empty()) TreasureClearing::clear(shop->treasureList.front(), shop, place);
  } else if (!shop->restaurant->isBusy()) {
    TreasureClearing::clearAll(shop, place);
  }
}
