/*
 * Pays out currencies and experience and shows what the player sees of it: hopping counters,
 * flying coins, numbers, words and banners. Coins, numbers and words live in lists that are
 * stepped through from the back, because an effect may drop out of its list while it is being
 * drawn. Banners wait in a queue instead and play one at a time, so showCashup only files them and
 * showBanner has to be called again until hasBanner is false. Amounts belonging to an upper floor
 * are moved into the coordinates of the restaurant's scene, where both floors' effects appear.
 */
#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtPopup.h"
#include "deco/ItemInfo.h"
#include "effect/CashUp.h"
#include "effect/FoodDecoCollectEffect.h"
#include "effect/GoldInfo.h"
#include "effect/LevelUp.h"
#include "effect/NumberInfo.h"
#include "effect/SocialLevelUp.h"
#include "effect/TextInfo.h"
#include "shop/Notices.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/GoodInfo.h"
#include "user/Rewards.h"
#include "user/UserManager.h"

namespace {

// How many frames a counter hops when it changes.
constexpr int BOUNCE = 2;

// Calls `use` with each and with the number of those behind it, from the last to the first, as each may take
// itself, and only itself, out of the list.
template <class Effect, class Use>
void forEachFromLast(std::vector<engine::Ref<Effect>>& list, Use use) {
  // The count is taken anew for each effect, so it stays right after one has left. Of three texts
  // the last gets 0, the next 1 and the first 2; if the last removes itself, the next one gets 0
  // instead.
  for (std::size_t i = list.size(); i-- > 0;) use(*list[i], static_cast<int>(list.size() - 1 - i));
}

// The more there is, the more and the larger things pop out.
struct Extra {
  int from;  // this amount on
  float scale;
};
constexpr float FIRST_SCALE = 0.7F;
constexpr Extra EXTRAS[] = {{10, 0.85F}, {100, 1}, {1000, 1.2F}};

// Somebody on a visit is told at home.
void tellOfRoomForFriends() {
  Notices& notices = *m_kelpmoor->notices;
  // The notice is added once at most, and the level is read from the player, so the experience has
  // to be credited before this runs.
  if (SocialLevelUp::comesWith(player().socialLevel) && !notices.has(Notice::SOCIAL_LEVEL_UP))
    notices.add(Notice::SOCIAL_LEVEL_UP, [] { openPopup<SocialLevelUp>(); });
}

}  // namespace

// --- Currencies ---

void Shop::addGold(int amount) {
  // Amounts below 1 are dropped here, whereas the other currencies hand any amount on to credit.
  if (amount >= 1) credit(this, rules::GOLD, amount);
}

void Shop::addCash(int amount) {
  credit(this, rules::VIRORU, amount);
}

void Shop::addDiamond(int amount) {
  credit(this, rules::DIAMOND, amount);
}

void Shop::addGacha(int amount) {
  credit(this, rules::LOTTERY_TICKET, amount);
}

void Shop::addGiftCard(int amount) {
  credit(this, rules::GIFT_CARD, amount);
}

void Shop::addExp(int amount) {
  if (amount > 0) m_kelpmoor->userManager->addExpAndCheckLevleUp(amount);
}

void Shop::addSocialExp(int amount) {
  if (amount <= 0) return;
  // A result above 0 means that a level was gained. The flag remembers it for later, while the
  // counter below hops for any gain.
  if (m_kelpmoor->userManager->addSocialExpAndCheckLevleUp(amount) > 0) {
    m_socialLevelupPending = true;
    tellOfRoomForFriends();
  }
  bounce.social = BOUNCE;
}

// The same point serves for every counter: the middle of the screen, 40 below its full height.
engine::Vec2 Shop::counterPosition(Counter /*counter*/) const {
  return {static_cast<float>(Kelpmoor::SCREEN_WIDTH / 2), static_cast<float>(Kelpmoor::SCREEN_HEIGHT - 40)};
}

void Shop::addPopping(Counter counter) {
  const engine::Vec2 place = counterPosition(counter);
  m_kelpmoor->qtGraphics->setEffect(place.x, place.y, "ccb/effect/starPop2.ccbi", this);
}

// One such effect exists at a time, so the one before is taken off first. A side dish that is null
// or of another class reaches the effect as null.
void Shop::showCollected(rules::Good good, int theirs, engine::Object* sideDish) {
  if (m_collected) m_collected->removeFromParent();
  m_collected =
      engine::create<FoodDecoCollectEffect>(this, good, theirs, dynamic_cast<FoodDecoItemInfo*>(sideDish));
  if (m_collected) addChild(m_collected, Z_NUMBER);
}

// Counts towards the effect that showCollected made last, and does nothing if there is none.
void Shop::countCollected(rules::Good good, const engine::Object* sideDish) const {
  if (m_collected) m_collected->land(good, sideDish);
}

// --- Coins, numbers and words ---

void Shop::addGoldList(GoldInfo::Start start) {
  start.scale = FIRST_SCALE;
  start.sounds = true;
  GoldInfo::popOut(this, start);
  // The first coin carries the whole amount. The extra ones start with 0 and without sound or
  // banner, so that nothing is counted or announced twice.
  const int amount = std::exchange(start.amount, 0);
  start.sounds = start.showsBanner = false;
  for (const Extra& extra : EXTRAS) {
    start.scale = extra.scale;
    // The steps add up: an amount of 150 pops out the first coin and then those for 10 and 100,
    // but not the one for 1000.
    if (amount >= extra.from) GoldInfo::popOut(this, start);
  }
}

void Shop::addText(int kind, int level) {
  if (auto* text = engine::create<TextInfo>(this, static_cast<MapNews>(kind), level))
    textList.emplace_back(text);
}

// getTileXY knows nothing of the floor it is on, so the height of the floors below is added for
// the scene.
engine::Vec2 Shop::amountPlace(const ItemInfo& thing) const {
  return getTileXY(thing.tileX, thing.tileY) +
         engine::Vec2{TILE_WIDTH, static_cast<float>(TILE_HEIGHT + number() * FLOOR_HEIGHT)};
}

void Shop::showDelivery(const ItemInfo& place, int portions, int exp, int bonusExpPercent, int delay) {
  constexpr int next = 20;  // frames between amounts that show one after the other
  // Whole numbers only: 10 percent of 15 is 1, and of 9 it is 0, in which case no bonus is shown.
  const int bonus = exp * bonusExpPercent / 100;
  const engine::Vec2 point = amountPlace(place);
  const int x = static_cast<int>(point.x);
  const int y = static_cast<int>(point.y);
  Shop* scene = restaurant->scene();
  if (engine::Node* picture = place.shownPicture()) m_kelpmoor->qtGraphics->setTwinkle(100, 100, picture);
  NumberInfo::show(scene, {.x = x, .y = y, .good = rules::PORTION, .amount = portions, .delay = delay});
  if (exp < 1) return;
  // Portions come first, experience 20 frames later and the bonus 20 after that, a little lower so
  // that it doesn't cover the other.
  NumberInfo::show(scene, {.x = x, .y = y, .good = rules::EXP, .amount = exp, .delay = delay + next});
  if (bonus > 0) {
    NumberInfo::show(scene, {.x = x,
                             .y = y - 20,
                             .good = rules::EXP,
                             .amount = bonus,
                             .isSpecial = true,
                             .delay = delay + 2 * next});
  }
  // The coins stand for both parts in one amount and don't wait for the delay.
  scene->addGoldList({.x = x, .y = y, .good = rules::EXP, .amount = exp + bonus});
}

void Shop::processGoldList() {
  forEachFromLast(goldList, [](GoldInfo& gold, int) { gold.drawGold(); });
  forEachFromLast(numberList, [](NumberInfo& number, int) { number.drawNumber(); });
  // Each text learns how many newer ones there are, which lets it make room for them.
  forEachFromLast(textList, [](TextInfo& text, int slot) { text.drawText(slot); });
}

// Ends coins and numbers; texts are left to run on.
void Shop::checkGoldList() {
  forEachFromLast(goldList, [](GoldInfo& gold, int) { gold.Exit(); });
  forEachFromLast(numberList, [](NumberInfo& number, int) { number.Exit(); });
}

void Shop::unscheduleGoldList() {
  forEachFromLast(goldList, [](GoldInfo& gold, int) { gold.unscheduleCallbacks(); });
}

// --- Banners ---

void Shop::showCashup(rules::Good good, int amount) {
  if (infoOf(good).banner != GoodInfo::Banner::None) m_banners.push_back({good, amount});
}

bool Shop::hasBanner() const {
  return isBannerPlaying() || !m_banners.empty();
}

bool Shop::isBannerPlaying() const {
  // m_banner isn't cleared when a banner is over, so having one doesn't mean that it still plays.
  return m_banner && m_banner->isRunning();
}

void Shop::showBanner() {
  // While a banner plays or a popup is open the queue is left untouched, so nothing is lost by
  // calling too early.
  if (isBannerPlaying() || m_banners.empty() || openedPopup<QtPopup>()) return;
  const auto [good, amount] = m_banners.front();
  m_banners.pop_front();
  m_banner = engine::create<CashUp>(good, amount);
  addChild(m_banner, Z_POPUP);
}

void Shop::showSocialLevelup() {
  if (auto* levelUp = engine::create<LevelUp>(1)) addChild(levelUp, Z_POPUP);
}
