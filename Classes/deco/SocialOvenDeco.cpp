/*
 * Runs the stand for its owner, who cooks and collects, and for a visitor, who buys a portion.
 * Taps arrive at balloonClicked(), which chooses between these paths by the restaurant and the
 * state of the first dish. Sales and purchases go to the server first, and the rewards are given
 * in the handler of the answer. process() brings smoke, balloon and twinkle in line with the
 * current state, and needs the balloon that drawItem() made.
 */
#include "deco/SocialOvenDeco.h"

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/ItemEffect.h"
#include "delivery/MapBalloon.h"
#include "network/Request.h"
#include "rules/Stall.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/StatusBar.h"
#include "social/FriendActs.h"
#include "social/FriendManager.h"
#include "social/FriendShop.h"
#include "social/SocialCookBook.h"
#include "social/SocialCookBookInfoManager.h"
#include "social/SocialCookingInfoPopup.h"
#include "social/SocialCookingManager.h"
#include "user/Rewards.h"
#include "user/UserManager.h"

namespace {

constexpr ItemEffect SMOKE{"ccb/effect/riseSmoke.ccbi", {100, 70}, 1};
constexpr engine::Vec2 BALLOON{100, 100};

SocialCookingManager& server() {
  return *m_kelpmoor->socialCookingManager;
}

}  // namespace

// --- What it cooks ---

SocialFoodInfo* SocialOvenDeco::recipeOf(const Cooking& cooking) const {
  // The player and the friend have separate cook books, so the same food id is looked up in the
  // book of whoever owns this restaurant.
  const bool isOwn = getShop()->restaurant->isOwn;
  const SocialCookBookInfoManager& book = isOwn ? *m_kelpmoor->userManager->socialCookBookInfoManager
                                                : *m_kelpmoor->friendManager->socialCookBookInfoManager;
  return book.getFoodInfo(cooking.foodId);
}

Request* SocialOvenDeco::requestCooking(const SocialCookingInfo& dish, const RecipePanel::Offer& offer) {
  return server().CookingCreate(dish, offer.cost);
}

Request* SocialOvenDeco::requestCompletion(const SocialCookingInfo& dish, int cash, int potion) {
  return server().CookingComplete(dish, cash, potion);
}

Request* SocialOvenDeco::reportCompletion(const SocialCookingInfo& dish) {
  return server().CookingCheckComplete(dish);
}

Request* SocialOvenDeco::requestRemoval(const Cooking& cooking, int refund) {
  // The cast holds because the dishes of this stand are SocialCookingInfo. Cooking of another
  // stall must not be passed here.
  return server().CookingDelete(static_cast<const SocialCookingInfo&>(cooking), refund);
}

int& SocialOvenDeco::boughtSlots() const {
  // A reference to the owner's own number, so a caller that changes it changes the owner.
  return getShop()->restaurant->owner->socialCookingSlot;
}

Request* SocialOvenDeco::requestSlot() {
  return server().upgradeCookingSlot();
}

// --- On the floor ---

void SocialOvenDeco::drawItem(Shop* shop) {
  // The base class draws first, since the balloon is hung on the picture. Without a picture there
  // is no balloon either.
  ItemInfo::drawItem(shop);
  auto* menu = m_picture ? engine::create<MapBalloon>(
                               engine::Callback<>(this, &SocialOvenDeco::balloonClicked), "btnStand")
                         : nullptr;
  if (!menu) return;
  menu->setPosition(BALLOON);
  // One layer above the smoke, which would otherwise cover the balloon.
  m_picture->addChild(menu, SMOKE.z + 1);
  m_menu = menu;
  // Sets the balloon's look right away instead of leaving it until the next call.
  process();
}

void SocialOvenDeco::process() {
  if (!m_menu) return;
  const bool isOwn = getShop()->restaurant->isOwn;
  // Goes through the dishes until the first empty place, and only in the player's own restaurant.
  // It comes before the state is read below, so that smoke and balloon already show what has
  // changed.
  for (int place = 0; isOwn && getCookingInfo(place); ++place) finishInTime(place);
  SMOKE.show(m_smoke, m_picture, getStatus() == COOKING && !m_isDecorating);
  const bool isForPlayer = isOwn || sellsToVisitor();
  // A visitor sees the balloon only while there is something for them to buy.
  m_menu->setVisible(isForPlayer);
  if (comesOnSale() && isForPlayer) m_kelpmoor->qtGraphics->setTwinkle(BALLOON.x, BALLOON.y, m_picture);
  drawMenu(*m_menu);
}

void SocialOvenDeco::enterDeco() {
  m_isDecorating = true;
  SMOKE.show(m_smoke, nullptr, false);
}

void SocialOvenDeco::exitDeco() {
  // The smoke is not put back here. The next process() does that if something is still cooking.
  m_isDecorating = false;
}

engine::Vec2 SocialOvenDeco::overCounter() const {
  return getShop()->getTileXY(tileX, tileY) + engine::Vec2{Shop::TILE_WIDTH, 100 - Shop::TILE_HEIGHT};
}

// --- The player ---

void SocialOvenDeco::balloonClicked() {
  const Restaurant& restaurant = *getShop()->restaurant;
  // The visitor's path comes first, as everything below is for the owner. What remains after the
  // empty and the cooking state is a dish on sale: sold out it is collected, otherwise the server
  // is asked how it sells.
  if (!restaurant.isOwn) return buyPortion();
  if (restaurant.isBusy()) return;
  if (getStatus() == EMPTY) return openCookBook();
  if (getStatus() == COOKING) return openCookingInfo();
  isSoldout() ? finishSale() : askForSales();
}

void SocialOvenDeco::openCookBook() {
  deletePopup();
  // The menu is hidden only if the cook book really opened, or the player would be left without
  // either.
  if (openPopup<SocialCookBook>(this)) statusBar()->showMenuLayer(false);
}

void SocialOvenDeco::openCookingInfo() {
  openPopup<SocialCookingInfoPopup>(this);
}

// --- What friends have bought ---

void SocialOvenDeco::askForSales() {
  askServer(server().getSocialCookingInfo(), this, &SocialOvenDeco::getSocialCookingInfoCompleted,
            Wait::ASKING);
}

void SocialOvenDeco::getSocialCookingInfoCompleted() {
  // Friends buy through the server, so the answer may reveal that the dish has sold out meanwhile.
  // The player is only told so here, and the next tap leads to finishSale().
  if (!isSoldout()) return openCookingInfo();
  tell(tr("{}{이} 다 팔렸습니다.", "{} has sold out.", getFoodInfo(0)->getName()));
}

void SocialOvenDeco::finishSale() {
  const SocialCookingInfo& dish = *getCookingInfo(0);
  // Kept until the answer, so that the player is given exactly the amount that was sent to the
  // server.
  m_socialExp = FriendManager::getSocialExp(rules::socialExpOfDish(dish.foodId));
  askServer(server().socialCookingSellComplete(m_socialExp, dish.touch), this,
            &SocialOvenDeco::socialCookingSellCompleteCompleted);
}

void SocialOvenDeco::socialCookingSellCompleteCompleted() {
  // The dish is read before it is removed at the end, as the reward depends on it: 30 portions at
  // a price of 20 bring 600 gold.
  const int portions = getCookingInfo(0)->quantity;
  m_kelpmoor->qtUtil->playEffect("leave_tip");
  give(getShop(), {{rules::GOLD, portions * getFoodInfo(0)->price}, {rules::SOCIAL_EXP, m_socialExp}},
       {.place = overCounter()});
  count(Action::SELL_AT_SOCIAL_STAND, {.amount = portions});
  removeCookingInfo(0);
}

// --- A visitor ---

bool SocialOvenDeco::sellsToVisitor() const {
  // There may be no friend at all, so the null check has to stay ahead of the other questions
  // about the owner.
  const FriendInfo* owner = m_kelpmoor->friendManager->friendInfo;
  return getStatus() == SELLING && owner && owner->isFriend() && owner->socialFoodTouch != 1 &&
         owner->socialFood != 0 && owner->isSocialActAvailable();
}

void SocialOvenDeco::buyPortion() {
  const StallRecipe* food = getFoodInfo(0);
  // The conditions are checked again at the tap, because they may have changed since the balloon
  // was drawn. Taps are also ignored while the spinner is on.
  if (!food || !sellsToVisitor() || m_kelpmoor->isSpinnerEnabled()) return;
  askServer(m_kelpmoor->friendManager->socialFoodTouch(food->id, food->price), this,
            &SocialOvenDeco::socialFoodTouchCompleted);
}

void SocialOvenDeco::socialFoodTouchCompleted(const Request& answered) {
  // The player may have left the friend before the answer comes. A refusal is then told by the
  // request itself, and a granted purchase ends without the sound and the reward.
  const FriendShop* visited = m_kelpmoor->friendShop;
  if (!answered.isGranted())
    return visited ? visited->acts->refused(answered, FriendActs::Act::DISH) : answered.tellFailure();
  if (!visited) return;
  m_kelpmoor->qtUtil->playEffect("leave_tip");
  give(getShop(), {{rules::GOLD, getFoodInfo(0)->price}, {rules::SOCIAL_EXP, FriendManager::getSocialExp()}},
       {.place = overCounter()});
  visited->acts->minusSocialHeart(FriendActs::Act::DISH);
}
