/*
 * Places an accessory on the back walls and lets its picture shine through the wall. Its tile x is
 * the wall place, from which the position, the sorting and the mirroring follow. Blocking marks
 * that place as taken and wraps the wall piece in a clip node; unblocking frees the place and puts
 * the plain piece back, so both have to happen at the same tile x.
 */
#include "deco/WallAccInfo.h"

#include "engine/node/Shapes.h"
#include "shop/Shop.h"
#include "shop/ShopTags.h"

namespace {

constexpr engine::Vec2 PICTURE_OFFSET{-100, -275};

}  // namespace

// --- The wall ---

bool WallAccInfo::isFree(int place) const {
  // Without a shop no place counts as free, so nothing can be installed.
  const Shop* shop = building();
  return shop && shop->getWallMap(place) == Shop::FREE;
}

void WallAccInfo::mark(int value) const {
  if (Shop* shop = building()) shop->setWallMap(tileX, value);
}

engine::Vec2 WallAccInfo::wallPosition() const {
  return building()->getWallAccTileXY(tileX);
}

bool WallAccInfo::isOnMirroredWall() const {
  // Places count on across both walls: with a `sizeH` of 10, 0 to 9 lie on the first and 10
  // onwards on the mirrored one.
  return building() && tileX >= building()->sizeH;
}

WallAccInfo::Piece WallAccInfo::piece() const {
  return {TAG_WALL + tileX, Z_WALL, PICTURE_OFFSET.y};
}

// --- Its place ---

engine::Vec2 WallAccInfo::picturePosition() const {
  return wallPosition() + PICTURE_OFFSET;
}

int WallAccInfo::sortIndex() const {
  return building()->getWallSortIndex(tileX);
}

engine::Rect WallAccInfo::touchBox() const {
  const engine::Vec2 middle = wallPosition();
  return {middle.x - Shop::TILE_WIDTH / 2, middle.y - 240, Shop::TILE_WIDTH, 205};
}

bool WallAccInfo::canInstall() const {
  return isFree(tileX);
}

void WallAccInfo::movePosition(engine::Vec2 point) {
  if (!building()) return;
  tileX = building()->getWallPlace(point.x);
  resetPosition();
}

Tile WallAccInfo::getBuyOneMorePoint(const ItemInfo*) const {
  // From place 4 it tries 5, then 3. If both are taken it stays at 4, where canInstall refuses as
  // long as that place is marked.
  for (const int place : {tileX + 1, tileX - 1}) {
    if (isFree(place)) return {place, 0};
  }
  return {tileX, 0};
}

void WallAccInfo::block() {
  mark(Shop::TAKEN);
  clipWall();
}

void WallAccInfo::unblock() {
  mark(Shop::FREE);
  restoreWall();
}

// --- What shines through ---

// The wall piece goes into a node that shows it everywhere except where the accessory's picture shines
// through.
void WallAccInfo::clipWall() {
  const auto [tag, z, drop] = piece();
  engine::Node* layer = getShop()->shopLayer();
  engine::Node* wall = layer && values.clipW > 0 ? layer->child(tag) : nullptr;
  // A piece that is clipped already stays as it is, so a second call doesn't nest clip nodes.
  if (!wall || dynamic_cast<engine::ClipNode*>(wall)) return;

  const auto width = static_cast<float>(values.clipW);
  // The cut follows the slant of the wall, one up for two across.
  const auto rise = static_cast<float>(values.clipW / 2);
  const auto height = static_cast<float>(values.clipH);
  const auto y = static_cast<float>(values.clipY) + drop;
  const bool mirrored = isOnMirroredWall();
  // Mirrored, the cut is measured from the other edge: in a tile 200 wide, a `clipX` of 30 and a
  // width of 60 give 200 - 30 - 60 = 110. The higher side changes from right to left as well.
  const float x = mirrored ? Shop::TILE_WIDTH - static_cast<float>(values.clipX) - width
                           : static_cast<float>(values.clipX);
  const float left = mirrored ? y + rise : y;
  const float right = mirrored ? y : y + rise;
  auto* clip = engine::create<engine::ClipNode>(
      std::vector<engine::Vec2>{
          {x, left}, {x + width, right}, {x + width, right - height}, {x, left - height}},
      true);
  // The clip node takes over the wall's position, and its tag and depth below, so that restoreWall
  // finds it where the wall was.
  clip->setPosition(wall->position());
  wall->setPosition(0, 0);
  clip->addChild(wall, 0, engine::NO_TAG);
  layer->addChild(clip, z, tag);
}

void WallAccInfo::restoreWall() {
  const auto [tag, z, drop] = piece();
  engine::Node* layer = getShop()->shopLayer();
  auto* clip = layer ? dynamic_cast<engine::ClipNode*>(layer->child(tag)) : nullptr;
  if (!clip || clip->children().empty()) return;
  engine::Node* wall = clip->children().front();
  // Inside the clip the wall stood at 0, 0; its real place is known only to the clip node, so it
  // is read before that one goes.
  wall->setPosition(clip->position());
  clip->removeFromParent();
  layer->addChild(wall, z, tag);
}
