/*
 * Converts between tiles, wall places, points of the floor and the screen, and ranks what is drawn
 * so that nearer things cover those behind. The grid is a diamond: x leads up to the right and y
 * down to the right, in steps of TILE_WIDTH and TILE_HEIGHT. resetShopPos derives four origins
 * from sizeH and sizeV, and nearly everything else builds on them, so it must run after a change
 * of size and before any drawing or conversion. A floor's own coordinates don't include its height
 * above the ground; the callers and the touch point are adjusted for that.
 */
#include <algorithm>
#include <cmath>

#include "Kelpmoor.h"
#include "deco/FloorTile.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"
#include "shop/ShopTags.h"

namespace {

// Drawing order starts here for the floor of the map, the walls and what stands on the grid.
constexpr int WALL_Z = 335;
constexpr int GRID_Z = 370;
// Ranks on the grid end at 288, so GRID_Z reaches 658 at most and stays below this. The back walls
// reach at most WALL_Z + 16, which is below GRID_Z.
constexpr int OUTER_WALL_Z = 730;

// Ranks the cells of a 17 x 17 square from the back to the front: by their distance to the viewer, then by
// row.
constexpr auto SORT_TABLE = [] {
  constexpr int side = MAX_TILES + 1;
  std::array<std::array<int, side>, side> table{};
  int rank = 0;
  for (int distance = 0; distance <= 2 * MAX_TILES; ++distance) {
    for (int y = 0; y < side; ++y) {
      // Solves distance = y - x + MAX_TILES for x. Cell (16, 0) is farthest back with rank 0, then
      // come (15, 0) with 1 and (16, 1) with 2, and (0, 16) is last with 288.
      const int x = y + MAX_TILES - distance;
      if (x >= 0 && x < side) table[y][x] = rank++;
    }
  }
  return table;
}();

}  // namespace

void Shop::resetShopPos() {
  constexpr float middle = 1534.7F;
  constexpr float top = 1114.52F;
  // sizeV is taken off here and added to the height below, so the front corner keeps its place
  // whatever the size, and the shop grows towards the back.
  m_originX = static_cast<int>(middle - static_cast<float>(sizeV * TILE_WIDTH));
  m_wallY = static_cast<int>(static_cast<float>(WALL_HEIGHT) + top + static_cast<float>(sizeV * TILE_HEIGHT));
  // This and the next value are worked out from m_wallY, so it has to be set first.
  m_originY = TILE_HEIGHT - WALL_HEIGHT + m_wallY;
  m_rightWallY = m_wallY - sizeV * TILE_HEIGHT + (sizeH - 1) * TILE_HEIGHT;
}

engine::Vec2 Shop::getTileXY(int x, int y) const {
  return {static_cast<float>(m_originX + (x + y) * TILE_WIDTH),
          static_cast<float>(m_originY - (y - x) * TILE_HEIGHT)};
}

engine::Vec2 Shop::getFloorMiddle() const {
  const engine::Vec2 corners = getTileXY(0, 0) + getTileXY(sizeH - 1, sizeV - 1);
  // The mean of the left and right end tiles, moved by half a tile because floor pictures hang
  // from their top left corner.
  return corners * 0.5F + engine::Vec2{TILE_WIDTH, -TILE_HEIGHT};
}

// The tile may lie outside the grid, as no limits are applied here; getIndex answers -1 for such a
// one.
Tile Shop::getTilePos(int px, int py) const {
  const int alongX = TILE_WIDTH + (px - m_originX) + 2 * (py - m_originY);
  const int alongY = TILE_WIDTH + (px - m_originX) - 2 * (py - m_originY);
  Tile tile{alongX / (2 * TILE_WIDTH), alongY / (2 * TILE_WIDTH)};

  // That was the box around the tile's diamond; a point nearer to one of the box's corners belongs to a
  // neighbour.
  const engine::Vec2 corner = getTileXY(tile.x, tile.y);
  const float dx = static_cast<float>(px) - corner.x;
  const float dy = static_cast<float>(py) - corner.y;
  const auto square = [](int value) { return value * value; };
  const int toCenter = square(px - static_cast<int>(TILE_WIDTH + corner.x)) +
                       square(py - static_cast<int>(TILE_HEIGHT + corner.y));
  const bool left = static_cast<int>(dx) < TILE_WIDTH;
  const bool low = static_cast<int>(dy) < TILE_HEIGHT;
  const float cornerX = left ? dx : dx - 2 * TILE_WIDTH;
  const float upY = (dy - TILE_WIDTH) * (dy - 2 * TILE_HEIGHT);
  const int toCorner = static_cast<int>(cornerX * cornerX + (low ? dy * dy : upY));
  if (toCenter <= toCorner) return tile;
  if (low) {
    left ? --tile.y : ++tile.x;
  } else {
    left ? --tile.x : ++tile.y;
  }
  return tile;
}

int Shop::getIndex(Tile tile) const {
  // Row by row, so with sizeH 10 tile (3, 2) has index 23.
  return isInside(tile) ? tile.y * sizeH + tile.x : -1;
}

int Shop::getIndexFromPoint(engine::Vec2 tile) const {
  // Tested before the cast, which cuts towards zero and would turn -0.5 into the valid tile 0.
  if (tile.x < 0 || tile.y < 0) return -1;
  return getIndex({static_cast<int>(tile.x), static_cast<int>(tile.y)});
}

engine::Vec2 Shop::getScreenPos(int x, int y) {
  const engine::Node* layer = getShopLayer(0);
  if (!layer) return {static_cast<float>(x), static_cast<float>(y)};
  const float scale = layer->scaleX();
  const auto along = [scale](float start, int offset) {
    // The offset is added in whole units of the layer. With scale 0.5, start -300.7 and offset
    // 1000, -601 + 1000 = 399 becomes 199.5 and then 199.
    return std::trunc(scale * std::trunc(start / scale + static_cast<float>(offset)));
  };
  return {along(layer->x(), x), along(layer->y(), y)};
}

engine::Vec2 Shop::getScreenPos2(int x, int y) {
  // getScreenPos measures from the layer of floor 0, so on the second floor its height is added
  // first.
  return getScreenPos(x, getFloor() == 1 ? y + FLOOR_HEIGHT : y);
}

engine::Vec2 Shop::getCenter() {
  const engine::Node* layer = getShopLayer(0);
  if (!layer) return {};
  // The way back from getScreenPos: the point of the layer that is now in the middle of the
  // screen.
  return {std::trunc((static_cast<float>(Kelpmoor::SCREEN_WIDTH / 2) - layer->x()) / layer->scaleX()),
          std::trunc((static_cast<float>(Kelpmoor::SCREEN_HEIGHT / 2) - layer->y()) / layer->scaleY())};
}

engine::Vec2 Shop::getScaledTouchPoint() const {
  // Both floors share the touch point of the restaurant's scene. Taking off the floor's height
  // gives the point in this floor's own coordinates.
  const engine::Vec2 point = restaurant->scene()->m_touchPoint;
  return {point.x, point.y - static_cast<float>(number() * FLOOR_HEIGHT)};
}

engine::Vec2 Shop::getWallAccTileXY(int place) const {
  // The same climb and descent as the pieces in drawWall, so an accessory sits on its piece. With
  // sizeH 8, places 7 and 8 are both 7 steps up.
  const int rise = place < sizeH ? place : 2 * sizeH - place - 1;
  return {static_cast<float>(m_originX + place * TILE_WIDTH + TILE_HEIGHT),
          static_cast<float>(m_wallY + rise * TILE_HEIGHT + 30)};
}

int Shop::getWallPlace(float x) const {
  // A point beyond either end of the walls gives the nearest place, so the result is always a
  // valid one.
  return std::clamp((static_cast<int>(x) - m_originX) / TILE_WIDTH, 0, sizeH + sizeV - 1);
}

engine::Vec2 Shop::getOuterWallAccTileXY(int place) const {
  // The front edges mirror the back walls: down to the front corner, then up again. With sizeV 6,
  // places 5 and 6 are equally low.
  const int fall = place < sizeV ? place : 2 * sizeV - place - 1;
  return {static_cast<float>(m_originX + place * TILE_WIDTH + TILE_HEIGHT),
          static_cast<float>(m_wallY - (fall + 1) * TILE_HEIGHT - 210)};
}

int Shop::getSortIndex(int x, int y) const {
  // Cells beyond the table borrow the rank of the nearest cell on its border.
  return SORT_TABLE[std::clamp(y, 0, MAX_TILES)][std::clamp(x, 0, MAX_TILES)] + GRID_Z;
}

int Shop::getSortIndex(int x, int y, int direction) const {
  // Between two tiles a walker is drawn as if one tile nearer, so that the tile it enters doesn't cover it.
  if (direction == 1 && y < sizeV - 1) ++y;
  if (direction == 1 || direction == 3) {
    if (x < sizeH - 1) {
      ++x;
    } else {
      // In the last column x can't grow, so y steps back instead. With sizeH 10 and tile (9, 4),
      // direction 1 has already made y 5 and takes 2 off, while direction 3 takes 1 off 4; both
      // end at (9, 3).
      y = std::max(y - (direction == 1 ? 2 : 1), 0);
    }
  }
  return getSortIndex(x, y);
}

int Shop::getWallSortIndex(int place) const {
  // Lowest at the back corner and rising towards both front ends.
  return WALL_Z + std::abs(place - sizeH);
}

int Shop::getOuterWallSortIndex(int place) const {
  return OUTER_WALL_Z + (place < sizeV ? place : sizeV + sizeH - place);
}

int Shop::getOuterWallDoorSortIndex() {
  const ItemInfo* doorTile = getDoorFloorTile();
  if (!doorTile) return OUTER_WALL_Z;
  return getOuterWallSortIndex(doorTile->tileY == sizeV - 1 ? sizeH + doorTile->tileX : doorTile->tileY);
}

int Shop::getFloorTileSortIndex(int x, int y) const {
  // Gives every tile a number of its own, from the back column to the front. With sizeH 10 and
  // sizeV 8, tile (9, 0) adds 0 and tile (0, 7) adds 79.
  return Z_FLOOR + sizeV * (sizeH - 1 - x) + y;
}
