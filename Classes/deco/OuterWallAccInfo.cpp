#include "deco/OuterWallAccInfo.h"

#include "Kelpmoor.h"
#include "shop/MyShop.h"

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
  if (m_kelpmoor->myShop) m_kelpmoor->myShop->setOuterWallMap(tileX, Shop::TAKEN);
}

void OuterWallAccInfo::unblock() {
  if (m_kelpmoor->myShop) m_kelpmoor->myShop->setOuterWallMap(tileX, Shop::FREE);
}
