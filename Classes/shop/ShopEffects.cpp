#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "effect/CashUp.h"
#include "effect/GoldInfo.h"
#include "effect/LevelUp.h"
#include "effect/NumberInfo.h"
#include "effect/TextInfo.h"
#include "shop/Shop.h"
#include "user/UserManager.h"

namespace {

// How many frames a counter hops when it changes.
constexpr int BOUNCE = 2;

// From the last to the first, as each may take itself, and only itself, out of the list.
template <class Effect, class Step>
void stepAll(std::vector<engine::Ref<Effect>>& list, Step step) {
  for (std::size_t i = list.size(); i-- > 0;) step(*list[i], static_cast<int>(list.size() - 1 - i));
}

}  // namespace

// --- Currencies ---

void Shop::addGold(int amount) {
  if (amount < 1) return;
  m_kelpmoor->userManager->addGold(amount);
  bounce.gold = BOUNCE;
}

void Shop::addCash(int amount) {
  m_kelpmoor->userManager->addCash(amount);
  bounce.cash = BOUNCE;
}

void Shop::spendCash(int amount) {
  m_kelpmoor->userManager->minusCash(amount);
  bounce.cash = BOUNCE;
}

void Shop::addDiamond(int amount) {
  m_kelpmoor->userManager->addDiamond(amount);
  bounce.diamond = BOUNCE;
}

void Shop::addGacha(int amount) {
  m_kelpmoor->userManager->addGacha(amount);
  bounce.gacha = BOUNCE;
}

void Shop::addGiftCard(int amount) {
  m_kelpmoor->userManager->addGiftCard(amount);
  bounce.giftCard = BOUNCE;
}

void Shop::addExp(int amount) {
  if (amount > 0) m_kelpmoor->userManager->addExpAndCheckLevleUp(amount);
}

void Shop::addSocialExp(int amount) {
  if (amount <= 0) return;
  if (m_kelpmoor->userManager->addSocialExpAndCheckLevleUp(amount) > 0) m_socialLevelupPending = true;
  bounce.social = BOUNCE;
}

engine::Vec2 Shop::counterPosition(Counter /*counter*/) const {
  return {static_cast<float>(Kelpmoor::SCREEN_WIDTH / 2), static_cast<float>(Kelpmoor::SCREEN_HEIGHT - 40)};
}

void Shop::addPopping(Counter counter) {
  const engine::Vec2 place = counterPosition(counter);
  m_kelpmoor->qtGraphics->setEffect(place.x, place.y, "ccb/effect/starPop2.ccbi", this);
}

// --- Coins, numbers and words ---

void Shop::addGoldList(int x, int y, int amount, int delay, int kind, int z) {
  GoldInfo::Start coin{.x = x, .y = y, .kind = kind, .amount = amount, .scale = 0.7F, .delay = delay, .z = z};
  coin.sounds = true;
  GoldInfo::popOut(this, coin);
  coin.amount = 0;
  coin.sounds = false;
  for (const auto& [from, scale] : {std::pair(10, 0.85F), std::pair(100, 1.0F), std::pair(1000, 1.2F)}) {
    if (amount < from) break;
    coin.scale = scale;
    GoldInfo::popOut(this, coin);
  }
}

void Shop::addText(int kind, int level) {
  if (auto* text = engine::create<TextInfo>(this, kind, level)) textList.emplace_back(text);
}

void Shop::processGoldList() {
  stepAll(goldList, [](GoldInfo& gold, int) { gold.drawGold(); });
  stepAll(numberList, [](NumberInfo& number, int) { number.drawNumber(); });
  stepAll(textList, [](TextInfo& text, int slot) { text.drawText(slot); });
}

void Shop::checkGoldList() {
  stepAll(goldList, [](GoldInfo& gold, int) { gold.Exit(); });
  stepAll(numberList, [](NumberInfo& number, int) { number.Exit(); });
}

void Shop::unscheduleGoldList() {
  stepAll(goldList, [](GoldInfo& gold, int) { gold.unscheduleCallbacks(); });
}

// --- Banners ---

void Shop::showCashup(int kind, int amount) {
  m_cashupPending = true;
  m_cashupKind = kind;
  m_cashupAmount = amount;
}

void Shop::showCashup() {
  m_cashupPending = false;
  if (auto* banner = engine::create<CashUp>(m_cashupKind, m_cashupAmount)) addChild(banner, Z_POPUP);
}

void Shop::showSocialLevelup() {
  m_socialLevelupPending = false;
  if (auto* levelUp = engine::create<LevelUp>(1)) addChild(levelUp, Z_POPUP);
}
