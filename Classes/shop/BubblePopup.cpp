/*
 * Opens a bubble beside a place on the map and keeps it within the screen. show() closes the
 * bubbles that are open and then lets appear() announce and add the new one, while readBubble()
 * loads the layout and chooses the side. Only touches within the bubble's own area are claimed.
 */
#include "shop/BubblePopup.h"

#include <algorithm>
#include <cmath>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "deco/ItemInfo.h"
#include "shop/Shop.h"

namespace {

constexpr engine::Size BUBBLE{380, 260};
constexpr float BESIDE = 190 + Shop::TILE_WIDTH;  // from its middle to the middle of the tile
// The least distance of that middle from the edges of the screen: a button may hang beside the bubble.
constexpr engine::Size MARGIN{275, 134};

}  // namespace

bool deletePopup() {
  bool wasOpen = false;
  // Ends only because closeClicked() takes the bubble out of what openedPopup() finds; an override
  // has to keep to that.
  while (BubblePopup* bubble = openedPopup<BubblePopup>()) {
    bubble->closeClicked();
    wasOpen = true;
  }
  return wasOpen;
}

void BubblePopup::show(engine::Node* over) {
  deletePopup();
  appear(over);
}

void BubblePopup::appear(engine::Node* over) {
  m_kelpmoor->popupOpens(this);
  setEventListener(true);
  over->addChild(this, Z_NUMBER);
  m_kelpmoor->qtUtil->playEffect("pop_out");
}

bool BubblePopup::readBubble(const char* layout, const engine::Bindings& bindings, const ItemInfo& beside) {
  Shop& shop = *beside.getShop();
  const engine::Vec2 tile = shop.getTileXY(beside.tileX, beside.tileY);
  return readBubble(
      layout, bindings,
      shop.getScreenPos2(static_cast<int>(tile.x) + Shop::TILE_WIDTH, static_cast<int>(tile.y)));
}

bool BubblePopup::readBubble(const char* layout, const engine::Bindings& bindings, engine::Vec2 beside) {
  if (!read(layout, bindings)) return false;
  // A thing in the right half of the screen gets its bubble on the left. The clamp then keeps the
  // middle away from the edges: a height of 50 becomes 134.
  m_isLeft = beside.x > static_cast<float>(Kelpmoor::SCREEN_WIDTH / 2);
  const float right = static_cast<float>(Kelpmoor::SCREEN_WIDTH) - MARGIN.width;
  const float top = static_cast<float>(Kelpmoor::SCREEN_HEIGHT) - MARGIN.height;
  root()->setPosition(std::clamp(beside.x + (m_isLeft ? -BESIDE : BESIDE), MARGIN.width, right),
                      std::clamp(beside.y, MARGIN.height, top));
  node(m_isLeft ? "tailLeft" : "tailRight")->setVisible(false);
  return true;
}

bool BubblePopup::wouldClaim(engine::Vec2 screen) const {
  // Measured from the bubble's middle, so it reaches 190 to either side and 130 up and down, edges
  // included.
  const engine::Vec2 way = screen - root()->position();
  return std::abs(way.x) <= BUBBLE.width / 2 && std::abs(way.y) <= BUBBLE.height / 2;
}
