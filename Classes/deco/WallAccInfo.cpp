#include "deco/WallAccInfo.h"

#include "engine/node/Shapes.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"
#include "shop/ShopTags.h"

namespace {

constexpr engine::Vec2 PICTURE_OFFSET{-100, -275};

}  // namespace

engine::Vec2 WallAccInfo::picturePosition() const {
  return m_ownerShop->getWallAccTileXY(tileX) + PICTURE_OFFSET;
}

int WallAccInfo::sortIndex() const {
  return m_ownerShop->getWallSortIndex(tileX);
}

bool WallAccInfo::isOnSecondWall() const {
  return m_ownerShop && tileX >= m_ownerShop->sizeH;
}

engine::Rect WallAccInfo::touchBox() const {
  const engine::Vec2 middle = picturePosition() - PICTURE_OFFSET;
  return {middle.x - Shop::TILE_WIDTH / 2, middle.y - 240, Shop::TILE_WIDTH, 205};
}

bool WallAccInfo::canInstall() const {
  const Shop* shop = getShop();
  return shop && shop->getWallMap(tileX) == Shop::FREE;
}

void WallAccInfo::movePosition(engine::Vec2 point) {
  const Shop* shop = getShop();
  if (!shop) return;
  tileX = shop->getWallPlace(point.x);
  resetPosition();
}

Tile WallAccInfo::getBuyOneMorePoint(const ItemInfo*) const {
  const Shop* shop = getShop();
  for (const int place : {tileX + 1, tileX - 1}) {
    if (shop && shop->getWallMap(place) == Shop::FREE) return {place, 0};
  }
  return {tileX, 0};
}

void WallAccInfo::block() {
  if (m_ownerShop) m_ownerShop->setWallMap(tileX, Shop::TAKEN);
  clipWall();
}

void WallAccInfo::unblock() {
  if (m_ownerShop) m_ownerShop->setWallMap(tileX, Shop::FREE);
  restoreWall();
}

// The wall piece goes into a node that shows it everywhere except where the accessory's picture shines
// through.
void WallAccInfo::clipWall() {
  engine::Node* layer = getShop()->shopLayer();
  engine::Node* piece = layer && values.clipW > 0 ? layer->child(TAG_WALL + tileX) : nullptr;
  if (!piece || dynamic_cast<engine::ClipNode*>(piece)) return;

  const auto width = static_cast<float>(values.clipW);
  const auto rise = static_cast<float>(values.clipW / 2);
  const auto height = static_cast<float>(values.clipH);
  const auto y = static_cast<float>(values.clipY) + PICTURE_OFFSET.y;
  const bool second = isOnSecondWall();
  const float x =
      second ? Shop::TILE_WIDTH - static_cast<float>(values.clipX) - width : static_cast<float>(values.clipX);
  const float left = second ? y + rise : y;
  const float right = second ? y : y + rise;
  auto* clip = engine::create<engine::ClipNode>(
      std::vector<engine::Vec2>{
          {x, left}, {x + width, right}, {x + width, right - height}, {x, left - height}},
      true);
  clip->setPosition(piece->position());
  piece->setPosition(0, 0);
  clip->addChild(piece, 0, engine::NO_TAG);
  layer->addChild(clip, Z_WALL, TAG_WALL + tileX);
}

void WallAccInfo::restoreWall() {
  engine::Node* layer = getShop()->shopLayer();
  auto* clip = layer ? dynamic_cast<engine::ClipNode*>(layer->child(TAG_WALL + tileX)) : nullptr;
  if (!clip || clip->children().empty()) return;
  engine::Node* piece = clip->children().front();
  piece->setPosition(clip->position());
  clip->removeFromParent();
  layer->addChild(piece, Z_WALL, TAG_WALL + tileX);
}
