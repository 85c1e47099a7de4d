/*
 * Runs a stall's row of dishes and its places. The dish in front decides whether the stall is
 * empty, cooking or selling. A dish gets done in one of two ways: finishInTime reports it once its
 * time is up, while finishNow asks for a payment first and completeCooking then marks it. Both
 * ways count the cooking for the recipe, if one is found.
 */
#include "cookbook/Stall.h"

#include "Kelpmoor.h"
#include "delivery/MapBalloon.h"
#include "network/Request.h"
#include "rules/Stall.h"
#include "user/Payment.h"
#include "user/UserManager.h"

namespace {

// The player has paid to have a dish done now.
class Completion : public engine::Object {
 public:
  Completion(Stall* stall, Cooking* cooking) : m_stall(stall), m_kept(m_stall.object()), m_cooking(cooking) {}
  void finish() { m_stall->completeCooking(m_cooking); }

 private:
  // Declared before m_kept, which is initialised from it, as members are set up in this order.
  // m_kept holds the stall's object during the purchase.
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

void Stall::drawFrypan(MapBalloon& balloon) {
  balloon.showIcon("ui/08COOK/whisk_B.png");
  balloon.hideTime();
}

void Stall::drawMenu(MapBalloon& balloon) const {
  const StallDish* dish = getCookingInfo(0);
  const StallRecipe* food = getFoodInfo(0);
  if (!dish || !food) return drawFrypan(balloon);
  if (engine::Node* icon = balloon.clearFor(food->file)) food->drawInBalloon(icon);
  if (getStatus() == COOKING) {
    balloon.showTime(getTimeLeft(*dish), food->sec);
  } else {
    balloon.drawSellCnt(dish->touch, dish->quantity);
  }
}

void Stall::addCooking(StallDish* cooking) {
  cookings.emplace_back(cooking);
}

void Stall::removeCookingInfo(int place) {
  if (!getCookingInfo(place)) return;
  cookings.erase(cookings.begin() + place);
  // The dishes behind the gap move up by one, so their slotId has to follow; the loop ends at the
  // first place without a dish.
  for (; StallDish* next = getCookingInfo(place); ++place) --next->slotId;
}

// Older records don't tell what was paid.
int Stall::getRefund(const Cooking& cooking) const {
  const StallRecipe* food = recipeOf(cooking);
  return cooking.cost > 0 || !food ? cooking.cost : food->getTotalCost();
}

// --- Done ---

void Stall::finishInTime(int place) {
  StallDish* cooking = getCookingInfo(place);
  if (!cooking || cooking->status != Cooking::COOKING) return;
  // While the spinner is on nothing changes, so the dish is still COOKING and a later call can
  // finish it.
  if (getTimeLeft(*cooking) > 0 || m_kelpmoor->isSpinnerEnabled()) return;
  // Set before the report, so that a further call doesn't report or count the dish again.
  cooking->status = Cooking::DONE;
  Request* report = reportCompletion(*cooking);
  if (StallRecipe* food = recipeOf(*cooking)) {
    food->addCookingCnt();
    askServer(report, food, &StallRecipe::onCookingCompleteCompleted, Wait::GOING_ON);
  } else {
    askServer(report, Wait::GOING_ON);
  }
}

bool Stall::comesOnSale() {
  // Remembers the front dish on sale, so a second call for the same one gives false. When the sale
  // ends null is stored, and that change gives false too.
  StallDish* dish = getStatus() == SELLING ? getCookingInfo(0) : nullptr;
  if (dish == m_onSale) return false;
  m_onSale = dish;
  return dish;
}

int Stall::getInstant(const Cooking& cooking) const {
  const StallRecipe* food = recipeOf(cooking);
  return food ? food->getInstant(getTimeLeft(cooking)) : 0;
}

void Stall::finishNow(Cooking* cooking, int cash, int potion) {
  const engine::Ref<StallDish> dish = getCookingInfo(indexOf(cooking));
  if (!dish) return;
  // A potion count above 0 replaces the price in viroru.
  buy({.price = {potion > 0 ? rules::Amount{rules::POTION, potion} : rules::Amount{rules::VIRORU, cash}},
       .request = [this, dish, cash, potion] { return requestCompletion(*dish, cash, potion); }},
      engine::make<Completion>(this, cooking), &Completion::finish);
}

void Stall::completeCooking(Cooking* cooking) {
  // The dish may have left the stall meanwhile; it is then still marked and counted, but
  // changeEndTime is left out.
  if (const int place = indexOf(cooking); place >= 0) changeEndTime(place);
  cooking->status = Cooking::DONE;
  // One second back, so that the time is over by the server's clock.
  cooking->setEndTime(m_kelpmoor->userManager->getServerTimeSecs() - 1);
  if (StallRecipe* food = recipeOf(*cooking)) food->addCookingCnt();
}

// --- Its places ---

int Stall::slotCount() const {
  return rules::STALL_SLOTS;
}

int Stall::openSlots() const {
  // One place is open from the start: 2 bought ones make 3.
  return 1 + boughtSlots();
}

rules::Amount Stall::priceOfSlot(int /*number*/) const {
  return rules::STALL_SLOT;
}

void Stall::slotOpened() {
  ++boughtSlots();
}
