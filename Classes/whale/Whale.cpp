/*
 * Holds the orders and meals of the baby whale and the gifts of its parents. Both run on the same
 * two values: the touch count, which says how many were had, and lastOrderTime, from which the
 * wait for the next is worked out. confirm and getViroru store what will be given, ask the server,
 * and hand it out only when the answer comes. served then starts the next wait.
 */
#include "whale/Whale.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "character/UsualName.h"
#include "character/pet/PetInfo.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/DecoWindow.h"
#include "deco/OvenDeco.h"
#include "effect/TextInfo.h"
#include "network/Request.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopInfoManager.h"
#include "user/Rewards.h"
#include "user/UserManager.h"

// What it wants and brings. How it swims and hears touches stands in WhaleOnMap.cpp.

namespace {

constexpr int MOMENT = 20;  // frames

// After that training there is nothing new to learn.
constexpr int LAST_TRAINING = 6;

}  // namespace

Whale::Whale(Shop* besides, int kind)
    : MapThing(FrameOrder::WHALES, TouchOrder::WHALES), whaleId(kind), m_shop(besides) {}

Whale* Whale::of(const Shop* shop, int kind) {
  for (const auto& thing : shop->things) {
    auto* whale = dynamic_cast<Whale*>(thing.get());
    if (whale && whale->whaleId == kind) return whale;
  }
  return nullptr;
}

std::string Whale::getName() const {
  return name.empty() ? usualNameOf(*this).shown() : name;
}

int Whale::getSp(int floor) const {
  return floor == 0 && whaleId == rules::BABY_WHALE ? m_kelpmoor->shopInfoManager->petLevels()[m_level].sp
                                                    : 0;
}

void Whale::setTouchCnt(int count) {
  // The level is worked out from the count and the present level, so callers compare m_level
  // before and after to notice growth.
  m_touchCnt = count;
  m_level = PetInfo::levelAfter(count, m_level);
}

void Whale::drawProgress(engine::Sprite* gauge, engine::Node* text) const {
  const auto& levels = m_kelpmoor->shopInfoManager->petLevels();
  // At the last level the goal stays that level's own count, since there is no row after it.
  const int next = std::min(m_level + 1, static_cast<int>(levels.size()) - 1);
  const int goal = whaleId == rules::BABY_WHALE ? levels[next].cnt : maxTouchCnt;
  m_kelpmoor->qtGraphics->drawTimer(gauge, static_cast<float>(m_touchCnt) / static_cast<float>(goal),
                                    std::to_string(m_touchCnt) + "/" + std::to_string(goal), text);
}

// --- Its next meal or gift ---

bool Whale::hasNext() const {
  return whaleId == rules::BABY_WHALE || m_touchCnt < maxTouchCnt;
}

double Whale::getFoodInterval() const {
  return static_cast<double>(rules::waitOfWhale(whaleId));
}

int Whale::secondsLeft() const {
  // With no meal or gift yet there is no wait. Otherwise, with the last at 1000, an interval of
  // 600 and the clock at 1250, 350 seconds are left; at 1700 the result of -100 becomes 0.
  if (lastOrderTime == 0) return 0;
  const double left = lastOrderTime + getFoodInterval() - m_kelpmoor->userManager->getServerTimeSecs();
  return std::max(static_cast<int>(left), 0);
}

void Whale::hurry() {
  // Moves the last meal back by a whole interval, so secondsLeft gives 0 from now on.
  lastOrderTime = m_kelpmoor->userManager->getServerTimeSecs() - getFoodInterval();
}

// --- The baby's order ---

FoodInfo* Whale::getOrder() const {
  return foodCnt > 0 ? m_shop->restaurant->recipes->getFoodInfoById(chefId, foodId, 0) : nullptr;
}

// Picks a random oven and takes the last recipe that its chef's training opens. Then, starting at
// the same oven, it looks for a chef with enough coupons for the legend recipe, and the first one
// found replaces the dish. Without ovens or without a recipe the old order stays.
void Whale::setOrder() {
  const Restaurant& restaurant = *m_shop->restaurant;
  const auto& ovens = m_shop->ovenList;
  const int count = static_cast<int>(ovens.size());
  if (count == 0) return;
  const int first = QtUtil::MakeRand(0, count - 1);
  const ChefInfo& chef = *ovens[first]->chef;
  const FoodInfo* wanted = restaurant.recipes->getFoodInfo(
      chef.getId(), rules::recipesOfChef(std::min(chef.getUpgradeLevel(), LAST_TRAINING)) - 1, 0);
  for (int i = 0; i < count; ++i) {
    // Goes round once from the random start: with 3 ovens and a start at 2 it visits 2, 0 and 1,
    // so the first oven isn't always favoured.
    const int line = ovens[(first + i) % count]->chef->getId();
    if (restaurant.owner->getCouponCnt(line) < rules::LEGEND_PIECES) continue;
    wanted = restaurant.recipes->getFoodInfoById(line, rules::LEGEND_RECIPE, 0);
    break;
  }
  if (!wanted) return;
  chefId = wanted->category;
  foodId = wanted->id;
  const int half = wanted->getAddedQuantity() / 2;
  // Half of the quantity plus a random share of that half. For a quantity of 100 and a draw of 1
  // that is 50 + 1 * 50 / 2 = 75.
  foodCnt = half + QtUtil::MakeRand(0, 2) * half / 2;
}

// The request already tells what it will want next.
void Whale::confirm() {
  const FoodInfo* dish = getOrder();
  bool outOfStorage = false;
  // Without an order, or when the food can't be fetched, nothing changes and nothing is sent.
  if (!dish || !dish->fetchFood(foodCnt, outOfStorage)) return;
  const int exp = rules::expOfWhale(m_level);
  // Worked out before setOrder, which overwrites foodCnt. A base experience of 10 and a draw of 1
  // give 10 + 1 * 10 / 2 = 15.
  m_meal = {.gold = foodCnt * dish->getPrice(),
            .exp = exp + QtUtil::MakeRand(0, 2) * exp / 2,
            .coupons = QtUtil::MakeRand(0, 100) < rules::couponChanceOfWhale(m_level) ? 1 : 0};
  setOrder();
  askServer(
      m_kelpmoor->userManager->whaleConfirm(this, m_meal.coupons, m_meal.gold, m_meal.exp, outOfStorage),
      this, &Whale::confirmCompleted);
}

void Whale::confirmCompleted() {
  m_kelpmoor->qtUtil->playEffect("leave_tip");
  give(m_shop,
       {{rules::GOLD, m_meal.gold}, {rules::EXP, m_meal.exp}, {rules::MASTERY_COUPON, m_meal.coupons}},
       {.place = rewardPlace(), .by = Giving::BANNER});
  const int before = m_level;
  setTouchCnt(m_touchCnt + 1);
  // Growth only starts a countdown here, so that the reward banner comes first.
  if (m_level > before) m_framesUntilGrowth = MOMENT;
  served();
  count(Action::FEED_WHALE);
}

// Should the server know another order, the player is told, and the restaurant opens anew.
void Whale::decline() {
  // Has to come before the request, which reads the new order from this whale. The wait starts at
  // once, without staying for the answer.
  setOrder();
  served();
  askServer(m_kelpmoor->userManager->whaleDecline(this), Wait::GOING_ON);
}

void Whale::served() {
  lastOrderTime = m_kelpmoor->userManager->getServerTimeSecs();
  drawIcon();
}

void Whale::setUpgrade() {
  const auto& levels = m_kelpmoor->shopInfoManager->petLevels();
  const PetUpgradeInfo& now = levels[m_level];
  m_kelpmoor->qtUtil->playEffect("twinkle");
  m_kelpmoor->qtGraphics->setPopout(0, Shop::TILE_HEIGHT, m_figure);
  // Needs m_level to be raised already and so at least 1. The reputation is the difference between
  // two levels: from 20 to 30 gives 10.
  give(m_shop, {{rules::EXP, now.exp}, {rules::REPUTATION, now.sp - levels[m_level - 1].sp}},
       {.place = rewardPlace(), .delay = MOMENT});
  // Levels count from 0, but the player sees them from 1.
  m_shop->addText(MapNews::WHALE_LEVEL, m_level + 1);
}

// --- A parent's gift ---

void Whale::getViroru(bool asDiamonds) {
  // Kept until the answer, which is when onViroruCompleted hands it out.
  m_gift = rules::giftOfWhale(whaleId, asDiamonds);
  askServer(m_kelpmoor->userManager->whaleViroru(whaleId, asDiamonds), this, &Whale::onViroruCompleted);
}

void Whale::onViroruCompleted() {
  m_kelpmoor->qtUtil->playEffect("lottery_cash");
  give(m_shop, {{m_gift.good, m_gift.count}}, {.place = rewardPlace(), .by = Giving::BOTH});
  // Brings the parent nearer to maxTouchCnt; once that is reached, hasNext turns false.
  setTouchCnt(m_touchCnt + 1);
  served();
}

void Whale::renew() {
  if (hasNext()) {
    // Gifts still owed are kept and the new ones added: with 2 left, the player can now expect
    // GIFTS_OF_WHALE + 2.
    maxTouchCnt += rules::GIFTS_OF_WHALE;
    return tell(tr("{}{이} 가리비를 {}회 더 주게 됩니다.", "{} will give you viroru {} more time{s}.",
                   nameOfWhale(whaleId), rules::GIFTS_OF_WHALE));
  }
  m_touchCnt = 0;
  maxTouchCnt = rules::GIFTS_OF_WHALE;
  // Makes the first gift of the new round due at once.
  lastOrderTime = 0;
}

// --- A new one ---

std::string nameOfWhale(int kind) {
  // Every kind but the daddy gets the mommy's name, so this is meant for parents only.
  return kind == rules::DADDY_WHALE ? tr("아빠 고래", "daddy whale") : tr("엄마 고래", "mommy whale");
}

void addWhale(const WhaleInfo& info, int delay) {
  MyShop* shop = m_kelpmoor->myShop;
  if (Whale* whale = Whale::of(shop, info.id)) {
    whale->renew();
  } else {
    shop->add(engine::make<Whale>(shop, info.id));
    // Looked up again because the new whale was handed straight to the shop. It must be added
    // before it is drawn.
    Whale::of(shop, info.id)->draw();
  }
  give(shop, {{rules::MASTERY_COUPON, rules::couponsWithWhale(info.id)}, {rules::EXP, info.exp}},
       {.delay = delay});
  DecoWindow::refreshOpen();
}
