/*
 * Draws a floor of the shop as sprites on a layer and takes them off or hides them again. Every
 * sprite gets a tag worked out from its place, and the redrawing, hiding and removing code finds
 * it again by the same arithmetic, so the tag ranges must stay in step between these methods.
 * Positions come from the origins and sizes of the shop's grid, which have to be set before
 * anything is drawn. Floor, wall and fence clear their old tags first and can be drawn again at
 * will; the background is cleared by a separate call.
 */
#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "common/Option.h"
#include "deco/CashierDeco.h"
#include "deco/ChairInfo.h"
#include "deco/Cleaner.h"
#include "deco/FloorAcc.h"
#include "deco/FloorTile.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "deco/SocialOvenDeco.h"
#include "deco/TableInfo.h"
#include "deco/TogoTable.h"
#include "deco/WallAccInfo.h"
#include "shop/Light.h"
#include "shop/MapPieces.h"
#include "shop/MapThing.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "shop/ShopTags.h"

using engine::create;
using engine::Sprite;
using engine::Vec2;

namespace {

constexpr int BACKGROUND_PIECES = 16;
constexpr float BACKGROUND_SCALE = 1.49F;
constexpr float BACKGROUND_PIECE = 512;
constexpr int UNDERGROUND = 5;  // a background without day and night

// A template because the lists hold different item classes that share no more here than a drawItem
// taking the shop.
template <class Items>
void drawAll(const Items& items, Shop* shop) {
  for (const auto& item : items) item->drawItem(shop);
}

}  // namespace

// Draws the shop's own coverings and everything placed in it. The wall has to come before its
// accessories, since drawWall puts in fresh wall pieces and clipWall must run again after that.
void Shop::drawShop() {
  drawFloor(shopLayer(), pictureOf(number(), FLOOR, floorCovering.id));
  drawAll(floorTileList, this);
  drawWall(shopLayer(), pictureOf(number(), WALL, wall.id));
  for (const auto& accessory : wallAccList) {
    accessory->drawItem(this);
    accessory->clipWall();
  }
  drawAll(floorAccList, this);
  drawAll(cleanerList, this);
  drawAll(togoTableList, this);
  drawAll(petHouseList, this);
  drawAll(ovenList, this);
  if (socialOven) socialOven->drawItem(this);
  drawAll(chairList, this);
  drawAll(foodTableList, this);
  drawAll(cashierList, this);
  drawAll(tableList, this);
  drawFence();
  for (const auto& thing : things) thing->resetPosition();
}

// Draws just the two coverings, with the given ids, on a layer of the caller's choice. The size is
// still that of this shop, and its own floorCovering and wall are left as they are.
void Shop::drawRoom(engine::Node* layer, int floorId, int wallId) const {
  drawFloor(layer, pictureOf(number(), FLOOR, floorId));
  drawWall(layer, pictureOf(number(), WALL, wallId));
}

void Shop::drawFloor(engine::Node* layer, const std::string& picture) const {
  // The floor before may have been larger.
  removeTags(layer, TAG_FLOOR, TAG_FLOOR + MAX_TILES * MAX_TILES);
  for (int x = 0; x < sizeH; ++x) {
    for (int y = 0; y < sizeV; ++y) {
      const Vec2 place = getTileXY(x, y);
      // The tag steps by MAX_TILES for each x, not by sizeV, so a tile keeps its tag when the shop
      // grows. With MAX_TILES at 16, tile (2, 3) has TAG_FLOOR + 35.
      put(layer, picture, TOP_LEFT, place, Z_FLOOR, TAG_FLOOR + MAX_TILES * x + y);
    }
  }
}

// Walls run from left to right in one count: sizeH pieces that climb to the back corner, then
// sizeV pieces that come down from it, with an end piece on either side.
void Shop::drawWall(engine::Node* layer, const std::string& picture) const {
  removeTags(layer, TAG_WALL, TAG_WALL_RIGHT_END + 1);
  const auto piece = [&](const std::string& name, int x, int y, int tag) {
    put(layer, name, TOP_LEFT, {static_cast<float>(m_originX + x), static_cast<float>(y + 30)}, Z_WALL, tag);
  };
  piece(variant(picture, "_e"), -11, m_wallY - TILE_HEIGHT, TAG_WALL_LEFT_END);
  // m_rightWallY is one step below the last piece, just as the left end is one step below the
  // first.
  piece(variant(picture, "_f"), TILE_WIDTH * (sizeH + sizeV), m_rightWallY, TAG_WALL_RIGHT_END);
  for (int i = 0; i < sizeH; ++i) piece(picture, i * TILE_WIDTH, m_wallY + i * TILE_HEIGHT, TAG_WALL + i);
  const std::string second = variant(picture, "_d");
  for (int i = sizeH; i < sizeH + sizeV; ++i) {
    // The first piece past the corner is as high as the last one before it. With sizeH 8, pieces 7
    // and 8 both stand 7 steps up, and piece 10 stands 5 up.
    piece(second, i * TILE_WIDTH, m_wallY + (2 * sizeH - i - 1) * TILE_HEIGHT, TAG_WALL + i);
  }
}

// Along both front edges, with a gap at the door and a post beside it.
void Shop::drawFence() {
  removeTags(shopLayer(), TAG_FENCE, TAG_FENCE_END);
  const ItemInfo* doorTile = getDoorFloorTile();
  // The old fence is already gone here, so a shop without a door tile has none.
  if (!doorTile) return;
  const std::string& base = pictureOf(number(), FENCE, fence.id);
  const Tile gap = doorTile->getTile();
  // The last row belongs to the right edge, so a door on the corner tile (0, sizeV - 1) opens the
  // right side and leaves the left one closed.
  const bool isGapRight = gap.y == sizeV - 1;
  // The post is placed after it is made because its position depends on its width: it is anchored
  // at its middle, so half the width moves it fully to one side of x.
  const auto drawPost = [&](float x, float y, int side, int tag) {
    Sprite* post = put(shopLayer(), base + "_b.png", BOTTOM, {}, getSortIndex(gap.x, gap.y), tag);
    if (!post) return;
    const float width = post->size().width;
    post->setPosition(x + static_cast<float>(side) * width / 2, y + 5 - width / 4);
  };

  for (int i = 0; i < sizeV; ++i) {
    if (!isGapRight && i == gap.y) continue;
    const auto x = static_cast<float>(m_originX + i * TILE_WIDTH - 10);
    const auto y = static_cast<float>(m_originY - (i + 2) * TILE_HEIGHT - 15);
    Sprite* piece = put(shopLayer(), base + "_a.png", BOTTOM_LEFT, {x, y}, Z_FENCE, TAG_FENCE + i);
    // Only the piece just before the gap goes on to get a post. A door at y 0 has no piece before
    // it and so no post.
    if (isGapRight || i != gap.y - 1) continue;
    drawPost(x + TILE_WIDTH, y, 1, TAG_FENCE_POST_LEFT);
    if (!piece) continue;
    engine::Rect part = piece->textureRect();
    // The piece beside the post is cut by 6 at its right end, where the post stands.
    part.width -= 6;
    piece->setTextureRect(part);
  }
  Vec2 corner;
  for (int i = 0; i < sizeH; ++i) {
    // Here i counts from the back towards the front corner, so it stands for tile x = sizeH - 1 -
    // i. It is set before the gap is skipped, because the corner post after the loop needs the
    // position of the last round even when the door is at x 0.
    corner = {static_cast<float>(m_originX + TILE_WIDTH * (sizeV + sizeH - i - 1)),
              static_cast<float>(m_originY - TILE_HEIGHT * (sizeV - sizeH + i + 2) - 15)};
    if (isGapRight && i == sizeH - 1 - gap.x) continue;
    put(shopLayer(), base + "_c.png", BOTTOM_LEFT, corner, Z_FENCE, TAG_FENCE + sizeV + i);
    // This is the piece just behind the gap. With sizeH 8 and a door at x 3, piece 4 is left out
    // and piece 3 gets the post.
    if (isGapRight && i == sizeH - 2 - gap.x) drawPost(corner.x + 10, corner.y, -1, TAG_FENCE_POST_RIGHT);
  }
  put(shopLayer(), base + "_b.png", BOTTOM, corner, Z_FENCE, TAG_FENCE_CORNER);
}

std::string Shop::backgroundFolder() const {
  // For example, background 3 gives "background_3" by day and "background_3_n" when it is dark,
  // while UNDERGROUND keeps the plain name.
  const bool isNight = isDark() && bgId != UNDERGROUND;
  return "background_" + std::to_string(bgId) + (isNight ? "_n" : "");
}

void Shop::drawBackground() {
  constexpr const char* seasons[] = {"/spring", "/summer", "/fall", "/winter"};
  const int season = m_kelpmoor->option->season;
  std::string folder = backgroundFolder();
  // Background 0 has a folder for each season. A season outside 0 to 3 falls back to summer rather
  // than reading past the array.
  if (bgId == 0) folder += seasons[season >= 0 && season < 4 ? season : 1];
  for (int i = 0; i < BACKGROUND_PIECES; ++i) {
    const std::string number = std::to_string(i + 1);
    // The pieces form a 4 x 4 square, filled row by row from the top left, and are placed by their
    // middles. Piece 0 lies at 0.5 and 3.5 piece lengths of 512 * 1.49 = 762.88, which is about
    // (381, 2670).
    const float x = (static_cast<float>(i % 4) + 0.5F) * BACKGROUND_PIECE * BACKGROUND_SCALE;
    const float y = (3.5F - static_cast<float>(i / 4)) * BACKGROUND_PIECE * BACKGROUND_SCALE;
    // File numbers start at 1 and have two digits: i = 8 gives bg_09 and i = 9 gives bg_10.
    Sprite* piece = put(shopLayer(), folder + (i < 9 ? "/bg_0" : "/bg_") + number + ".png", {0.5F, 0.5F},
                        {x, y}, Z_BACKGROUND, TAG_BACKGROUND + i);
    if (piece) piece->setScale(BACKGROUND_SCALE);
  }
  for (const auto& thing : things) thing->drawBackground();
}

void Shop::removeBackground() {
  removeTags(shopLayer(), TAG_BACKGROUND, TAG_BACKGROUND + BACKGROUND_PIECES);
  // This has to follow the removal, as textures still held by the sprites would count as used.
  m_kelpmoor->removeUnusedTextures();
}

void Shop::clipWallAcc() {
  for (const auto& accessory : wallAccList) accessory->clipWall();
}

// Shows a covering without making it the shop's own. Calling it again with the shop's own id
// brings the old look back. Other kinds, and a background on any floor but 0, change nothing.
void Shop::drawCovering(DecoKind kind, int id) {
  if (kind == FLOOR) {
    drawFloor(shopLayer(), pictureOf(number(), FLOOR, id));
  } else if (kind == WALL) {
    drawWall(shopLayer(), pictureOf(number(), WALL, id));
    clipWallAcc();
  } else if (kind == FENCE) {
    // drawFence reads the id from the member, so the new one is lent to it for the call and the
    // own one is put back afterwards. The background below works the same way with bgId.
    const int own = std::exchange(fence.id, id);
    drawFence();
    fence.id = own;
  } else if (kind == BACKGROUND && number() == 0) {
    const int own = std::exchange(bgId, id);
    removeBackground();
    drawBackground();
    bgId = own;
  }
}

// --- Hiding what is in the way of the floor above. Three tiles along the front edges stay. ---

void Shop::showWall(bool visible) {
  showTags(shopLayer(), TAG_WALL, TAG_WALL + sizeH + sizeV, visible);
}

void Shop::showFloor(bool visible) {
  // Columns x 0 to 2 and the last three rows of y are left out. With sizeV 10, each column from 3
  // on switches rows 0 to 6.
  for (int x = 3; x < sizeH; ++x)
    showTags(shopLayer(), TAG_FLOOR + MAX_TILES * x, TAG_FLOOR + MAX_TILES * x + sizeV - 3, visible);
}

void Shop::showFence(bool visible) {
  showTags(shopLayer(), TAG_FENCE, TAG_FENCE_END, visible);
}

void Shop::showShop(bool visible) {
  showWall(visible);
  showFloor(visible);
  showFence(visible);
  for (const auto& accessory : wallAccList) {
    // Here tileX is a place along both walls, so three places at either end are kept.
    if (accessory->tileX > 2 && accessory->tileX < sizeH + sizeV - 3) accessory->showItem(visible);
  }
  const auto showInner = [&](const auto& items) {
    for (const auto& item : items) {
      // The same limits as in showFloor, so that an item goes and comes back together with the
      // tile it stands on.
      if (item->tileX > 2 && item->tileY < sizeV - 3) item->showItem(visible);
    }
  };
  showInner(floorTileList);
  showInner(floorAccList);
  showInner(cleanerList);
  showInner(togoTableList);
  showInner(petHouseList);
  showInner(ovenList);
  showInner(chairList);
  showInner(foodTableList);
  showInner(cashierList);
  showInner(tableList);
  if (socialOven && socialOven->tileX > 2 && socialOven->tileY < sizeV - 3) socialOven->showItem(visible);
}
