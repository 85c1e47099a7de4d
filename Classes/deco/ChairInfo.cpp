#include "deco/ChairInfo.h"

#include <algorithm>
#include <cstdlib>

#include "shop/Shop.h"

void ChairInfo::setDirection() {
  const Shop* shop = getShop();
  if (!shop) return;
  const auto beside = std::ranges::find_if(shop->tableList, [this](const auto& one) {
    return std::abs(one->tileX - tileX) + std::abs(one->tileY - tileY) == 1;
  });
  if (beside != shop->tableList.end()) {
    while (getFrontPos() != (*beside)->getTile()) direction = (direction + 1) % 4;
  }
  resetPosition();
}

void ChairInfo::movePosition(engine::Vec2 point) {
  ItemInfo::movePosition(point);
  setDirection();
}

void ChairInfo::resetPosition() {
  ItemInfo::resetPosition();
  if (const Shop* shop = getShop()) findTable(*shop);
  showNoPath(noPath || !table);
}

void ChairInfo::findTable(const Shop& shop) {
  const auto faced =
      std::ranges::find(shop.tableList, getFrontPos(), [](const auto& one) { return one->getTile(); });
  table = faced != shop.tableList.end() && shop.isInside(getFrontPos()) ? faced->get() : nullptr;
}
