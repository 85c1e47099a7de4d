#include "cookbook/Stall.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "delivery/MapBalloon.h"
#include "network/Request.h"
#include "rules/Prices.h"
#include "rules/Stall.h"
#include "user/Payment.h"
#include "user/UserManager.h"

namespace {

// The player has paid to have a dish done now.
class Completion : public engine::Object {
 public:
  Completion(Stall* stall, Cooking* cooking) : m_stall(stall), m_kept(m_stall.object()), m_cooking(cooking) {}
  void finish() { m_stall->finishCooking(m_cooking); }

 private:
  engine::Listener<Stall> m_stall;
  engine::Ref<engine::Object> m_kept;
  engine::Ref<Cooking> m_cooking;
};

}  // namespace

// --- The dishes ---

Stall::Status Stall::getStatus() const {
  if (cookings.empty()) return EMPTY;
  return cookings.front()->status == Cooking::COOKING ? COOKING : SELLING;
}

bool Stall::isSoldout() const {
  return getStatus() == SELLING && cookings.front()->getUnsold() <= 0;
}

StallDish* Stall::getCookingInfo(int place) const {
  return place >= 0 && place < std::ssize(cookings) ? cookings[place].get() : nullptr;
}

StallRecipe* Stall::getFoodInfo(int place) const {
  const Cooking* cooking = getCookingInfo(place);
  return cooking ? recipeOf(*cooking) : nullptr;
}

void Stall::drawDish(int place, engine::Node* plate) const {
  if (const StallRecipe* food = getFoodInfo(place)) food->drawSmallFood(0, 0, plate);
}

int Stall::getSoldCnt(int place) const {
  return getCookingInfo(place)->touch;
}

void Stall::drawMenu(MapBalloon& balloon) const {
  const StallDish* dish = getCookingInfo(0);
  const StallRecipe* food = getFoodInfo(0);
  if (!dish || !food) {
    balloon.showIcon("ui/08COOK/whisk_B.png");
    balloon.hideTime();
    return;
  }
  if (engine::Node* icon = balloon.clearFor(food->file)) food->drawInBalloon(icon);
  if (getStatus() == COOKING) {
    balloon.showTime(getTimeLeft(*dish), food->sec);
  } else {
    balloon.showSales(dish->touch, dish->quantity);
  }
}

void Stall::addCooking(StallDish* cooking) {
  cookings.emplace_back(cooking);
}

void Stall::removeCookingInfo(int place) {
  if (!getCookingInfo(place)) return;
  cookings.erase(cookings.begin() + place);
  for (; StallDish* next = getCookingInfo(place); ++place) --next->slotId;
}

// Older records don't tell what was paid.
int Stall::getRefund(const Cooking& cooking) const {
  const StallRecipe* food = recipeOf(cooking);
  return cooking.cost > 0 || !food ? cooking.cost : food->getOffer().cost;
}

// --- Done ---

bool Stall::finishInTime(int place) {
  StallDish* cooking = getCookingInfo(place);
  if (!cooking || cooking->status != Cooking::COOKING) return false;
  if (getTimeLeft(*cooking) > 0 || m_kelpmoor->isSpinnerEnabled()) return false;
  cooking->status = Cooking::DONE;
  countCooking(*cooking);
  askServer(reportCompletion(*cooking), Wait::GOING_ON);
  return true;
}

void Stall::countCooking(const Cooking& cooking) const {
  m_kelpmoor->qtUtil->playEffect("cook_done");
  StallRecipe* food = recipeOf(cooking);
  if (!food) return;
  ++food->cookingCnt;
  food->setGrade();
}

int Stall::getInstant(const Cooking& cooking) const {
  const StallRecipe* food = recipeOf(cooking);
  if (!food) return 0;
  const RecipePanel::Offer offer = food->getOffer();
  const std::int64_t profit = std::int64_t{offer.portions} * offer.price - offer.cost;
  return static_cast<int>(rules::priceToFinishSale(getTimeLeft(cooking), food->sec, profit));
}

void Stall::finishNow(Cooking* cooking, int cash, int potion) {
  const engine::Ref<StallDish> dish = getCookingInfo(indexOf(cooking));
  if (!dish) return;
  buy({.price = {potion > 0 ? rules::Amount{rules::POTION, potion} : rules::Amount{rules::VIRORU, cash}},
       .request = [this, dish, cash, potion] { return requestCompletion(*dish, cash, potion); }},
      engine::make<Completion>(this, cooking), &Completion::finish);
}

void Stall::finishCooking(Cooking* cooking) {
  if (const int place = indexOf(cooking); place >= 0) changeEndTime(place);
  cooking->status = Cooking::DONE;
  cooking->endTime = m_kelpmoor->userManager->getServerTimeSecs() - 1;
  countCooking(*cooking);
}

// --- Its places ---

int Stall::slotCount() const {
  return rules::STALL_SLOTS;
}

int Stall::openSlots() const {
  return 1 + boughtSlots();
}

rules::Amount Stall::priceOfSlot(int /*number*/) const {
  return rules::STALL_SLOT;
}

void Stall::slotOpened() {
  ++boughtSlots();
}
