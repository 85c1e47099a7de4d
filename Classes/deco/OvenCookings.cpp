/*
 * Keeps the list of dishes on an oven, and carries out for them what the common stove asks:
 * finishing, removing, buying places and boosting. The first dish is the one that the balloon
 * shows and that is served, so changes at index 0 or in the order must reach the drawing. The
 * request methods only build a request; the list and the number of places change in
 * removeCookingInfo() and slotOpened().
 */
#include <algorithm>

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/CookingManager.h"
#include "cookbook/CookingVideo.h"
#include "deco/FloorAcc.h"
#include "deco/OvenDeco.h"
#include "parts/PartDraw.h"
#include "rules/Cooking.h"
#include "rules/Prices.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/Payment.h"
#include "user/Rewards.h"
#include "user/UpgradeManager.h"
#include "user/UserInfo.h"

// Null for an index outside the list, which the other methods use as their test for an empty
// place.
CookingInfo* OvenDeco::getCookingInfo(int index) const {
  return index >= 0 && index < static_cast<int>(cookings.size()) ? cookings[index].get() : nullptr;
}

FoodInfo* OvenDeco::getFoodInfo(int index) const {
  const CookingInfo* cooking = getCookingInfo(index);
  if (!cooking) return nullptr;
  return getShop()->restaurant->recipes->getFoodInfoById(cooking->category, cooking->foodId, floor);
}

// An empty place shows the plate of the oven's own dishes.
void OvenDeco::drawDish(int place, engine::Node* plate) const {
  if (const FoodInfo* recipe = getFoodInfo(place)) return recipe->drawSmallFood(0, 0, plate);
  m_kelpmoor->qtGraphics->drawImage(FoodInfo::getPlate_s(itemId, floor), 0, 0, plate, 1, 1, {0.5F, 0});
}

int OvenDeco::workStatus() const {
  if (cookings.empty()) return ChefInfo::IDLE;
  // One dish still cooking is enough: a finished one beside a cooking one gives COOKING, and READY
  // needs all of them finished.
  const bool cooks = std::ranges::any_of(
      cookings, [](const auto& cooking) { return cooking->status == CookingInfo::COOKING; });
  return cooks ? ChefInfo::COOKING : ChefInfo::READY;
}

// --- Done ---

void OvenDeco::finishCooking(int index) {
  CookingInfo* cooking = cookings[index];
  cooking->status = CookingInfo::DONE;
  if (FoodInfo* recipe = getFoodInfo(index)) recipe->addCookingCnt(cooking, chef->getName());
  if (engine::Node* picture = shownPicture()) m_kelpmoor->qtGraphics->setTwinkle(100, 100, picture);
  // The balloon shows only the first dish, so one that finishes further back leaves it as it is.
  if (index == 0) setStatus(chef->status);
}

int OvenDeco::getInstant(const Cooking& cooking) const {
  // The list holds nothing but CookingInfo, which is what makes this cast valid.
  return static_cast<const CookingInfo&>(cooking).getInstant(getTimeLeft(cooking));
}

void OvenDeco::finishNow(Cooking* cooking, int cash, int potion) {
  const int place = indexOf(cooking);
  if (FoodInfo* recipe = getFoodInfo(place))
    recipe->addCookingCnt(getCookingInfo(place), chef->getName(), cash, potion);
}

engine::Object* OvenDeco::offerVideo(Cooking* cooking) {
  return CookingVideo::offer(this, getCookingInfo(indexOf(cooking)));
}

// --- Gone ---

Request* OvenDeco::requestRemoval(const Cooking& cooking, int refund) {
  return m_kelpmoor->cookingManager->CookingDelete(getCookingInfo(indexOf(&cooking)), chef->getName(), refund,
                                                   floor);
}

void OvenDeco::removeCookingInfo(int index) {
  if (!getCookingInfo(index)) return;
  cookings.erase(cookings.begin() + index);
  // The dishes behind the gap move up by one. Removing index 1 of slots 0, 1 and 2 leaves the last
  // dish at index 1, and its slotId goes from 2 to 1. The loop ends at the null past the end.
  for (; CookingInfo* cooking = getCookingInfo(index); ++index) --cooking->slotId;
  drawCookingInfo();
  if (FloorAcc* storage = m_ownerShop ? m_ownerShop->foodStorage.get() : nullptr)
    storage->setStorageBalloon();
}

rules::Good OvenDeco::findPart() const {
  const CookingInfo* served = getCookingInfo(0);
  // Dishes of the first floor bring no parts. The first dish is read here, so this must be asked
  // before addFoodCompleted() takes it off the list.
  if (floor == 0 || !served) return rules::NOTHING;
  return drawPart(rules::PANTRY_PART, QtUtil::getFoodCnt(served->chefId, served->foodId, served->quantity));
}

void OvenDeco::addFoodCompleted(const ItemInfo& place, int bonusExpPercent, rules::Good part) {
  const CookingInfo* served = getCookingInfo(0);
  if (!served) return;
  Shop* shop = getShop();
  const bool isFound = part != rules::NOTHING;
  if (isFound)
    give(shop->restaurant->scene(), {{part}}, {.place = shop->amountPlace(place), .by = Giving::BANNER});
  shop->showDelivery(place, served->quantity, served->getExp(), bonusExpPercent,
                     isFound ? AFTER_THE_PRICE : 0);
  // Comes last, because the delivery above still reads the quantity and experience of the dish
  // that this takes off the list.
  removeCookingInfo(0);
}

// --- Its places, and the boost ---

int OvenDeco::slotCount() const {
  return rules::COOKING_SLOTS;
}

// Hands out the counter itself, not a copy, so that slotOpened() can raise it in place. The first
// floor's counters belong to the player, the others to the cafe.
int& OvenDeco::boughtSlots() const {
  return floor == 0 ? player().cookingSlot.at(itemId) : m_kelpmoor->cafeManager->cookingSlot.at(itemId);
}

int OvenDeco::openSlots() const {
  // With 2 free places and 1 bought, 3 are open.
  return rules::freeCookingSlots(floor) + boughtSlots();
}

rules::Amount OvenDeco::priceOfSlot(int number) const {
  return rules::priceOfCookingSlot(floor, number);
}

Stove::Training OvenDeco::trainingForSlot(int number) const {
  return {.needed = rules::trainingForCookingSlot(floor, number), .reached = chef->getUpgradeLevel()};
}

Request* OvenDeco::requestSlot() {
  return m_kelpmoor->cookingManager->upgradeCookingSlot(itemId, floor);
}

void OvenDeco::slotOpened() {
  ++boughtSlots();
}

Request* OvenDeco::boost(int cash, int coupon, int diamond) {
  return engine::make<UpgradeManager>()->boost(itemId, chef->getName(), cash, coupon, diamond, floor);
}
