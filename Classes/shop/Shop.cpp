#include "shop/Shop.h"

#include "Kelpmoor.h"
#include "deco/CashierDeco.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "effect/GoldInfo.h"
#include "effect/NumberInfo.h"
#include "effect/TextInfo.h"

Shop::Shop() = default;
Shop::~Shop() = default;

bool Shop::init() {
  return QtLayer::init();
}

engine::Node* Shop::getShopLayer(int /*floor*/) {
  return m_shopLayer;
}

engine::Vec2 Shop::getScreenPos(int x, int y) {
  const engine::Node* layer = getShopLayer();
  if (!layer) return {static_cast<float>(x), static_cast<float>(y)};
  const float scale = layer->scaleX();
  const auto along = [scale](float start, int offset) {
    return static_cast<float>(static_cast<int>(
        scale * static_cast<float>(static_cast<int>(start / scale + static_cast<float>(offset)))));
  };
  return {along(layer->x(), x), along(layer->y(), y)};
}
