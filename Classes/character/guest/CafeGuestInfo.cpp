/*
 * Leads a guest of the second floor from a food table to a counter, then to a chair and out.
 * Taking a dish sets the payment, and findPlace goes by it: a counter while it is above 0, a chair
 * after that. When the place can't be had, the guest alternates between STANDING and STROLLING and
 * asks again after each stroll. The base class runs the queuing and eating and calls the overrides
 * here at the turns between them.
 */
#include "character/guest/CafeGuestInfo.h"

#include "character/manager/ManagerInfo.h"
#include "common/QtUtil.h"
#include "deco/FoodTable.h"
#include "rules/Sales.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/UserInfo.h"

namespace {

// Frames.
constexpr int CHOICE = 20;  // at the food table
constexpr int BEFORE_MEAL = 20;
constexpr int STAY = 100;

constexpr int DISH_Y = -64;

}  // namespace

// --- A dish ---

void CafeGuestInfo::processEntered() {
  if (m_wait-- > 0) return;
  putDishAway();
  const CashierDeco* counter = chooseCounter();
  if (!counter) findNoWay();
  if (!counter || !GetFoodTablePath()) Exit();
}

// Reserves a portion as soon as the guest sets out, not when they arrive. A table with sellFirst
// displaces the others found so far; without one the table is drawn at random. If the way to it is
// blocked, no other is tried.
bool CafeGuestInfo::GetFoodTablePath() {
  std::vector<FoodTable*> filled;
  for (const auto& table : shop->foodTableList) {
    if (table->noPath || !table->food || table->food->getFreeQuantity() < 1) continue;
    if (table->sellFirst) {
      filled = {table};
      break;
    }
    filled.push_back(table);
  }
  if (filled.empty()) return false;
  FoodTable* table = filled[QtUtil::MakeRand(0, static_cast<int>(filled.size()) - 1)];
  if (!walkTo({table->tileX, table->tileY}, true)) return false;
  m_foodTable = table;
  m_promised = table->food;
  ++m_promised->reserved;
  status = TO_FOOD;
  return true;
}

// Another dish may be there by now.
void CafeGuestInfo::processTakeFood() {
  // The promise is given up first, whatever follows: GetFoodTablePath may make a new one, and this
  // one would then stay counted as reserved.
  const engine::Ref<FoodInfo> promised = std::move(m_promised);
  if (promised) promised->reserved = std::max(promised->reserved - 1, 0);
  if (!promised || !m_foodTable || m_foodTable->food != promised || promised->quantity < 1) {
    if (!GetFoodTablePath()) walkOut();
    return;
  }
  promised->minusFood(1);
  m_foodTable->foodTaken();
  dish = promised->clone();
  payment = dish->getPrice();
  if (shop->restaurant->isOwn) {
    UserInfo& player = *shop->restaurant->owner;
    player.earnGold(EARN_FOOD_2, payment);
    player.earnGold(EARN_FOOD_BASE_2, dish->getOrgPrice());
  }
  for (const Figure* figure : {&front, &back}) dish->drawSmallFood(0, DISH_Y, figure->layerFood, true);
  if (!findPlace()) wait(0);
}

// --- Then the counter, and a chair ---

bool CafeGuestInfo::findPlace() {
  return payment > 0 ? goToCounter() : GetChairPath();
}

void CafeGuestInfo::hasPaid() {
  // The payment is still above 0 if the counter vanished before the guest had paid; findPlace then
  // looks for another counter.
  if (payment == 0) shop->playOnMap("leave_tip");
  if (!findPlace()) wait(0);
}

void CafeGuestInfo::wait(int frames) {
  m_wait = frames;
  status = STANDING;
}

void CafeGuestInfo::processErrand() {
  switch (status) {
    case TO_FOOD:
      if (!walk()) break;
      m_wait = CHOICE;
      status = AT_FOOD;
      break;
    case AT_FOOD:
      if (m_wait-- <= 0) processTakeFood();
      break;
    case STROLLING:
      if (walk() && !findPlace()) wait(STAY);
      break;
    case STANDING:
      if (m_wait-- <= 0 && GetRandomPath()) status = STROLLING;
      break;
    default:
      break;
  }
}

// --- The meal ---

void CafeGuestInfo::sitDown() {
  shop->playOnMap("food_move");
  putDishAway();
  setStatus(EATING);
  // Has to follow setStatus, which sets the wait to 400; the meal then lasts 420 frames.
  m_wait += BEFORE_MEAL;
}

void CafeGuestInfo::putDishAway() {
  for (const Figure* figure : {&front, &back})
    if (figure->layerFood) figure->layerFood->removeAllChildren();
}

// The table is clean at once.
void CafeGuestInfo::hasEaten() {
  if (chair) {
    if (TableInfo* table = chair->table) {
      table->setTip(rules::tipInCafe(dish->getPrice(), shop->manager->getUpgradeLevel()));
      table->doCleaning(true, false, false);
    }
    chair->seatState = ChairInfo::FREE;
  }
  // Comes last, as walkOut lets go of the chair.
  walkOut();
}

// --- How they are seen ---

std::string_view CafeGuestInfo::chooseAnimation() const {
  const bool stands = status == STANDING || status == AT_FOOD;
  const std::string_view animation = stands ? "stand" : GuestInfo::chooseAnimation();
  if (!holdsFood()) return animation;
  return animation == "stand" ? "stand2" : animation == "move" ? "move2" : animation;
}
