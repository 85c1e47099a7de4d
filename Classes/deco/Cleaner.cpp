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
  if (shop->restaurant->isBusy() || !m_picture) return;
  TreasureClearing::clearAll(shop, m_picture->position() + BALLOON);
}
