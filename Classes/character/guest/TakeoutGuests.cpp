/*
 * Keeps a floor's takeout guests, one for each oven, with their waiting times and orders. draw
 * takes over from the owner's record when the last ones left, arrive makes the guests, and process
 * runs them and tells the stands when the number present changes. The time until the next guest is
 * counted from lastLeft, which call moves back and done sets to now. Orders are kept in Option by
 * oven and saved at every change, so that a guest's wish stays the same until done clears it.
 */
#include "character/guest/TakeoutGuests.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "character/guest/ToGoGuestInfo.h"
#include "common/Option.h"
#include "common/QtUtil.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/OvenDeco.h"
#include "deco/TogoTable.h"
#include "event/EventManager2.h"
#include "parts/PartDraw.h"
#include "shop/Feature.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "user/UserManager.h"

namespace {

double now() {
  return m_kelpmoor->userManager->getServerTimeSecs();
}

}  // namespace

TakeoutGuests::TakeoutGuests(Shop* floor) : MapThing(FrameOrder::TAKEOUT, TouchOrder::NONE), m_floor(floor) {}
TakeoutGuests::~TakeoutGuests() = default;

// --- Who they are ---

void TakeoutGuests::draw() {
  for (const auto& oven : m_floor->ovenList) {
    m_isKnown.set(oven->itemId);
    resume(oven->itemId);
  }
}

// The record tells how long ago the last one left.
void TakeoutGuests::resume(int oven) {
  const double passed = m_floor->restaurant->owner->togoGuestTime.at(oven);
  m_lastLeft.at(oven) = now() - (passed == 0 ? waitSeconds() : passed);
}

void TakeoutGuests::arrive() {
  // Clears the old guests first, so that a second call doesn't double them.
  leave();
  for (const auto& oven : m_floor->ovenList) {
    // An oven that draw hasn't seen has no record, so its first guest takes the full wait.
    if (!m_isKnown.test(oven->itemId)) lastLeft(oven->itemId) = now();
    m_isKnown.set(oven->itemId);
    m_guests.emplace_back(engine::make<ToGoGuestInfo>(this, m_floor, oven->itemId))->Init();
  }
}

void TakeoutGuests::leave() {
  // Popups are closed while their guests still exist.
  for (const auto& guest : m_guests) guest->closePopup();
  m_guests.clear();
  // No count is ever -1, so the next process updates the stands even if nobody is there.
  m_shownCnt = -1;  // the stands may be drawn anew meanwhile
}

void TakeoutGuests::process() {
  for (const auto& guest : m_guests) guest->process();
  const int present = getTogoGuestCnt();
  // Notes the new count and compares the old one in one go; the stands are left alone while it
  // stays the same.
  if (std::exchange(m_shownCnt, present) == present) return;
  for (const auto& stand : m_floor->togoTableList) stand->setBalloon();
}

// A guest's id is the number of their oven. Null if that oven has no guest.
ToGoGuestInfo* TakeoutGuests::guestOf(int oven) const {
  const auto guest = std::ranges::find(m_guests, oven, [](const auto& one) { return one->id; });
  return guest == m_guests.end() ? nullptr : guest->get();
}

int TakeoutGuests::getTogoGuestCnt() const {
  return static_cast<int>(std::ranges::count_if(m_guests, [](const auto& guest) {
    return guest->stage() == ToGoGuestInfo::ARRIVING || guest->stage() == ToGoGuestInfo::ARRIVED;
  }));
}

// --- When they come ---

int TakeoutGuests::waitSeconds() const {
  return m_floor->restaurant->owner->togoGuestWait;
}

int TakeoutGuests::secondsLeft(int oven) {
  // Part seconds since the last one left are dropped: 250.7 of 600 leave 350. Once the wait is
  // over it stays at 0.
  return std::max(0, waitSeconds() - static_cast<int>(now() - lastLeft(oven)));
}

void TakeoutGuests::call(int oven) {
  // As if the last one had left a whole wait ago, which makes secondsLeft 0 at once.
  lastLeft(oven) = now() - waitSeconds();
}

// --- What they want ---

void TakeoutGuests::setOrderInfo(int oven) {
  // An open order stays. A new one is drawn if there are no portions or the dish can't be found.
  if (dishOf(oven)) return;
  constexpr int best = 6;  // training that brings a recipe
  const OvenDeco* place = ShopInfoManager::getOvenDeco(m_floor, oven);
  // Further training adds no recipes, and an oven that isn't found counts as untrained.
  const int trainings = place ? std::min(place->chef->getUpgradeLevel(), best) : 0;
  const FoodInfo* dish = m_floor->restaurant->recipes->getFoodInfo(
      oven, QtUtil::MakeRand(0, rules::recipesOfChef(trainings) - 1), m_floor->number());
  // Nothing has been written yet, so a later call can try again.
  if (!dish) return;
  Option& option = *m_kelpmoor->option;
  option.togoChefId.at(oven) = oven;
  option.togoFoodId.at(oven) = dish->id;
  option.togoCnt.at(oven) = rules::takeoutOrder(m_floor->number(), dish->getAddedQuantity(),
                                                QtUtil::MakeRand(0, rules::BEST_APPETITE));
  option.saveOption();
}

FoodInfo* TakeoutGuests::dishOf(int oven) const {
  // Zero portions mean that there is no order, whatever dish is noted.
  if (portionsOf(oven) == 0) return nullptr;
  return m_floor->restaurant->recipes->getFoodInfoById(oven, orderedDish(oven), m_floor->number());
}

int TakeoutGuests::orderedDish(int oven) const {
  return m_kelpmoor->option->togoFoodId.at(oven);
}

int TakeoutGuests::portionsOf(int oven) const {
  return m_kelpmoor->option->togoCnt.at(oven);
}

void TakeoutGuests::done(int oven) {
  // The next guest's wait starts here, and the zeros below make room for a new order.
  lastLeft(oven) = now();
  Option& option = *m_kelpmoor->option;
  option.togoChefId.at(oven) = option.togoFoodId.at(oven) = option.togoCnt.at(oven) = 0;
  option.saveOption();
}

// --- What they leave ---

int TakeoutGuests::event() const {
  return EVENT_TAKEOUT;
}

// Fills in only what luck decides. Gold and bonus are left alone, and so are viroru and part when
// neither is drawn.
void TakeoutGuests::drawExtras(int /*oven*/, TakeoutReward& reward) const {
  const int luck = QtUtil::MakeRand(0, 99);
  const int rank = rules::rankForTakeout(m_floor->restaurant->owner->level);
  reward.exp = rules::LEAST_TAKEOUT_EXP * QtUtil::MakeRand(1, rank);
  // Of the hundred numbers, 0 to 3 bring viroru, 4 to 10 a part, and the other 89 nothing beyond
  // the exp.
  if (luck <= 3) {
    // Half, rounded up, so that 1 stays 1 and 5 gives 3.
    reward.viroru = (m_kelpmoor->qtUtil->getRandomCash() + 1) / 2;
  } else if (luck <= 10) {
    reward.part = drawPart(rules::TRUCK_PART);
  }
}

Request* TakeoutGuests::confirm(int oven, const TakeoutReward& reward, bool outOfStorage) const {
  // Here 0 means no part, so parts are counted from 1: TRUCK_PART itself is sent as 1, the next as
  // 2.
  const int part = reward.part == rules::NOTHING ? 0 : reward.part - rules::TRUCK_PART + 1;
  return m_kelpmoor->userManager->togoConfirm(oven, reward.viroru, reward.gold + reward.bonus, reward.exp,
                                              part, outOfStorage);
}

Request* TakeoutGuests::decline(int oven) const {
  return m_kelpmoor->userManager->togoDecline(oven);
}

const Feature& takeoutFeature() {
  // Static, so the reference stays valid after the return. In somebody else's restaurant no
  // takeout guests are added.
  static constexpr Feature feature{.open = [](Shop* shop) {
    if (shop->restaurant->isOwn) shop->add(engine::make<TakeoutGuests>(shop));
  }};
  return feature;
}
