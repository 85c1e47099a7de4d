#include "shop/BubblePopup.h"

#include <algorithm>
#include <cmath>

#include "Kelpmoor.h"
#include "deco/ItemInfo.h"
#include "shop/MyShop.h"

namespace {

constexpr engine::Size BUBBLE{380, 260};
constexpr float BESIDE = 190 + Shop::TILE_WIDTH;  // from its middle to the middle of the tile
// The least distance of that middle from the edges of the screen: a button may hang beside the bubble.
constexpr engine::Size MARGIN{275, 134};

}  // namespace

bool BubblePopup::readBubble(const char* layout, engine::Bindings& bindings, const ItemInfo& beside) {
  engine::Weak<engine::Node> tailLeft, tailRight;
  engine::Node* bubble =
      engine::readLayout(layout, bindings.member("tailLeft", tailLeft).member("tailRight", tailRight));
  if (!bubble) return false;
  MyShop& shop = *m_kelpmoor->myShop;
  const engine::Vec2 tile = shop.getTileXY(beside.tileX, beside.tileY);
  const engine::Vec2 middle =
      shop.getScreenPos2(static_cast<int>(tile.x) + Shop::TILE_WIDTH, static_cast<int>(tile.y));
  m_isLeft = middle.x > static_cast<float>(Kelpmoor::SCREEN_WIDTH / 2);
  const float right = static_cast<float>(Kelpmoor::SCREEN_WIDTH) - MARGIN.width;
  const float top = static_cast<float>(Kelpmoor::SCREEN_HEIGHT) - MARGIN.height;
  bubble->setPosition(std::clamp(middle.x + (m_isLeft ? -BESIDE : BESIDE), MARGIN.width, right),
                      std::clamp(middle.y, MARGIN.height, top));
  if (engine::Node* tail = m_isLeft ? tailLeft : tailRight) tail->setVisible(false);
  m_bubble = bubble;
  addChild(bubble);
  setEventListener(true);
  return true;
}

bool BubblePopup::wouldClaim(engine::Vec2 screen) const {
  const engine::Vec2 way = screen - m_bubble->position();
  return std::abs(way.x) <= BUBBLE.width / 2 && std::abs(way.y) <= BUBBLE.height / 2;
}
