#include "shop/Shop.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "effect/GoldInfo.h"
#include "effect/NumberInfo.h"
#include "effect/TextInfo.h"
#include "user/UserManager.h"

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

void Shop::addGold(int amount) {
  if (amount >= 1) m_kelpmoor->userManager->addGold(amount);
}

void Shop::addCash(int amount) {
  m_kelpmoor->userManager->addCash(amount);
}

void Shop::addDiamond(int amount) {
  m_kelpmoor->userManager->addDiamond(amount);
}

void Shop::addGacha(int amount) {
  m_kelpmoor->userManager->addGacha(amount);
}

void Shop::addGiftCard(int amount) {
  m_kelpmoor->userManager->addGiftCard(amount);
}

void Shop::addSocialExp(int amount) {
  if (amount > 0) m_kelpmoor->userManager->addSocialExpAndCheckLevleUp(amount);
}
