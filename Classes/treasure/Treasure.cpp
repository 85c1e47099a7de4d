#include "treasure/Treasure.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "engine/node/Sprite.h"
#include "shop/Shop.h"

namespace {

constexpr int BELOW_FURNITURE = 350;
constexpr int FIRST_OPACITY = 127;
constexpr int OPACITY_STEP = 2;

}  // namespace

Treasure::Treasure(Shop* shop, Tile tile) : m_tile(tile) {
  auto* picture = engine::create<engine::Sprite>("character/dish/garbage_0" +
                                                 std::to_string(QtUtil::MakeRand(1, 3)) + ".png");
  engine::Node* layer = shop->getShopLayer(0);
  if (!picture || !layer) return;
  picture->setFlippedX(QtUtil::MakeRand(0, 1) == 0);
  picture->setOpacity(FIRST_OPACITY);
  picture->setPosition(shop->getTileXY(tile.x, tile.y) + engine::Vec2{Shop::TILE_WIDTH, -Shop::TILE_HEIGHT});
  layer->addChild(picture, shop->getSortIndex(tile.x, tile.y) - BELOW_FURNITURE);
  m_picture = picture;
}

void Treasure::process() {
  if (m_picture)
    m_picture->setOpacity(static_cast<std::uint8_t>(std::min(m_picture->opacity() + OPACITY_STEP, 255)));
}

void Treasure::remove() {
  if (m_picture) m_picture->removeFromParent();
}
