#include "deco/OuterWallAccInfo.h"

#include "shop/Restaurant.h"
#include "shop/Shop.h"

namespace {

constexpr engine::Vec2 PICTURE_OFFSET{-100, -275};

}  // namespace

// The wall goes around the first floor, whatever floor shows.
engine::Vec2 OuterWallAccInfo::picturePosition() const {
  return m_ownerShop->getOuterWallAccTileXY(tileX) + PICTURE_OFFSET;
}

int OuterWallAccInfo::sortIndex() const {
  return m_ownerShop->getOuterWallSortIndex(tileX);
}

void OuterWallAccInfo::block() {
  mark(Shop::TAKEN);
}

void OuterWallAccInfo::unblock() {
  mark(Shop::FREE);
}

void OuterWallAccInfo::mark(int value) const {
  if (const Shop* shop = getShop()) shop->restaurant->scene()->setOuterWallMap(tileX, value);
}
