#include "shop/Shop.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "deco/CashierDeco.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "effect/CashUp.h"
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

void Shop::addExp(int amount) {
  if (amount > 0) m_kelpmoor->userManager->addExpAndCheckLevleUp(amount);
}

void Shop::addSocialExp(int amount) {
  if (amount > 0) m_kelpmoor->userManager->addSocialExpAndCheckLevleUp(amount);
}

engine::Vec2 Shop::counterPosition(Counter /*counter*/) const {
  return {static_cast<float>(Kelpmoor::SCREEN_WIDTH / 2), static_cast<float>(Kelpmoor::SCREEN_HEIGHT - 40)};
}

void Shop::addPopping(Counter counter) {
  const engine::Vec2 place = counterPosition(counter);
  m_kelpmoor->qtGraphics->setEffect(place.x, place.y, "ccb/effect/starPop2.ccbi", this);
}

namespace {

// From the last to the first, as each may take itself, and only itself, out of the list.
template <class Effect, class Step>
void stepAll(std::vector<engine::Ref<Effect>>& list, Step step) {
  for (std::size_t i = list.size(); i-- > 0;) step(*list[i], static_cast<int>(list.size() - 1 - i));
}

}  // namespace

void Shop::processGoldList() {
  stepAll(goldList, [](GoldInfo& gold, int) { gold.drawGold(); });
  stepAll(numberList, [](NumberInfo& number, int) { number.drawNumber(); });
  stepAll(textList, [](TextInfo& text, int slot) { text.drawText(slot); });
}

void Shop::addText(int kind, int level) {
  if (auto* text = engine::create<TextInfo>(this, kind, level)) textList.emplace_back(text);
}

void Shop::showCashup(int kind, int value) {
  m_banner = {kind, value};
}

void Shop::update(float /*seconds*/) {
  if (m_banner) addChild(engine::create<CashUp>(m_banner->kind, m_banner->value), Z_POPUP);
  m_banner.reset();
  processGoldList();
}
