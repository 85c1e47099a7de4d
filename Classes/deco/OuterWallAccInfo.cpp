/*
 * Answers the questions of a wall decoration about place, position and drawing order from the
 * restaurant's scene instead of the item's own shop, with tileX as the place along the wall.
 */
#include "deco/OuterWallAccInfo.h"

#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopTags.h"

Shop* OuterWallAccInfo::building() const {
  const Shop* shop = getShop();
  return shop ? shop->restaurant->scene() : nullptr;
}

bool OuterWallAccInfo::isFree(int place) const {
  return building() && building()->getOuterWallMap(place) == Shop::FREE;
}

void OuterWallAccInfo::mark(int value) const {
  if (Shop* shop = building()) shop->setOuterWallMap(tileX, value);
}

engine::Vec2 OuterWallAccInfo::wallPosition() const {
  return building()->getOuterWallAccTileXY(tileX);
}

// With a sizeV of 10, places 0 to 9 are mirrored and those from 10 on aren't.
bool OuterWallAccInfo::isOnMirroredWall() const {
  return building() && tileX < building()->sizeV;
}

WallAccInfo::Piece OuterWallAccInfo::piece() const {
  return {TAG_OUTER_WALL + tileX, 0, 0};
}

int OuterWallAccInfo::sortIndex() const {
  return building()->getOuterWallSortIndex(tileX);
}
