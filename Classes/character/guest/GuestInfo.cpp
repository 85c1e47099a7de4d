/*
 * Takes a guest through a visit frame by frame: process hands each status to its step, and the
 * step sets the next status when its wait or walk is over. The usual course is a chair, a call for
 * a server, the meal, a counter and the door; subclasses change it through the overridable steps
 * and processErrand. One countdown, m_wait, serves entering, calling, eating and paying in turn.
 * Seats and cashiers are claimed through their own state, which the guest has to set again when
 * done with them.
 */
#include "character/guest/GuestInfo.h"

#include <algorithm>

#include "character/server/ServerInfo.h"
#include "common/QtUtil.h"
#include "deco/CashierDeco.h"
#include "effect/NumberInfo.h"
#include "grade/GradeTest.h"
#include "rules/GradeTest.h"
#include "rules/Sales.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

namespace {

// Frames.
constexpr int PATIENCE = 1200;
constexpr int MEAL = 400;
constexpr int BITE = 100;  // each leaves less on the plate

// Where the dish stands on the table.
constexpr int DISH_X = 100;
constexpr int DISH_Y = 55;

constexpr int CASHIER_COUNTS = 60;
constexpr int TILL_RINGS = 50;

// Calls `take` with each of them once, from any of them on, until it answers true.
template <class Items, class Take>
void tryFromAny(const Items& items, Take take) {
  // The random start keeps the first item from being favoured: with 4 items and a start at 2 the
  // order is 2, 3, 0, 1.
  const int count = static_cast<int>(items.size());
  const int first = QtUtil::MakeRand(0, count - 1);
  for (int i = 0; i < count; ++i) {
    if (take(*items[(first + i) % count])) return;
  }
}

}  // namespace

GuestInfo::GuestInfo(Shop* restaurant, int number) : MovingCharacter(KIND_GUEST) {
  shop = restaurant;
  id = number;
}

GuestInfo::~GuestInfo() {
  leaveTruck();
  setRelaxed();
}

void GuestInfo::setStatus(int next) {
  status = next;
  if (status != EATING) return;
  // Has to be set before the dish is drawn, as drawDish reckons from it how much is eaten.
  m_wait = MEAL;
  drawDish();
}

void GuestInfo::process() {
  if (m_angryFrames > 0 && --m_angryFrames == 0) setRelaxed();
  switch (status) {
    case WALKING:
      processWalking();
      break;
    case ENTERING:
      processEntering();
      break;
    case ENTERED:
      processEntered();
      break;
    case TO_CHAIR:
      processToChair();
      break;
    case CALLING:
      processSitting();
      break;
    case EATING:
      processEating();
      break;
    case TO_CASHIER:
      processToCashier();
      break;
    case QUEUING:
      processAtCashierWaiting();
      break;
    case PAYING:
      processAtCashier();
      break;
    case TO_DOOR:
      processToDoor();
      break;
    case EXITING:
      processExiting();
      break;
    case AT_TRUCK:
      processAtTruck();
      break;
    default:
      processErrand();
      break;
  }
  drawCharacter();
}

// A frame of the way; true at its end.
bool GuestInfo::walk() {
  const bool isThere = hasArrived();
  moveInShop();
  return isThere;
}

// --- A chair ---

void GuestInfo::processEntered() {
  if (m_wait-- > 0) return;
  if (GetChairPath()) return;
  if (isShutOut()) findNoWay();
  Exit();
}

// There are tables with chairs, but furniture cuts all of them off.
bool GuestInfo::isShutOut() const {
  return shop->getValidChairCnt() == 0 &&
         std::ranges::any_of(shop->chairList, [](const auto& seat) { return seat->table && seat->noPath; });
}

// Only the staff can say it.
void GuestInfo::findNoWay() const {
  for (const auto& counter : shop->cashierList) counter->cashier->setNoWay();
}

bool GuestInfo::GetChairPath() {
  tryFromAny(shop->chairList, [this](ChairInfo& free) {
    if (!free.isValid() || free.seatState != ChairInfo::FREE) return false;
    if (!walkTo(free.getTile())) return false;
    // Taken before the guest gets there, so that nobody else sets out for the same chair.
    free.seatState = ChairInfo::TAKEN;
    chair = &free;
    status = TO_CHAIR;
    return true;
  });
  return chair;
}

void GuestInfo::processToChair() {
  if (!walk()) return;
  placeOn({tileX, tileY});
  if (chair) direction = chair->direction;
  sitDown();
}

// --- The meal ---

void GuestInfo::sitDown() {
  m_wait = PATIENCE;
  status = CALLING;
}

void GuestInfo::processSitting() {
  // The servers are asked again in each frame until one accepts. After 1200 frames without one,
  // the chair is given back as FREE and the guest leaves angry.
  if (m_wait-- > 0) {
    callServer();
    return;
  }
  if (chair) chair->seatState = ChairInfo::FREE;
  setAngry();
  walkOut();
}

void GuestInfo::callServer() {
  tryFromAny(shop->serverList, [this](ServerInfo& server) {
    if (!server.doServing(this)) return false;
    status = WAITING_FOR_DISH;
    return true;
  });
}

void GuestInfo::processEating() {
  if (m_wait > 0) {
    --m_wait;
    drawDish();
  } else {
    hasEaten();
  }
}

void GuestInfo::hasEaten() {
  if (chair) {
    if (chair->table) chair->table->setTip(static_cast<int>(rules::tipOf(dish->getPrice())));
    // USED and not FREE: GetChairPath passes the seat by until its state is FREE again.
    chair->seatState = ChairInfo::USED;
  }
  if (!goToCounter()) {
    findNoWay();
    return walkOut();
  }
  chair = nullptr;
}

// With its side dishes at first, then with less and less of it. Others at the same table may clear it.
void GuestInfo::drawDish() const {
  engine::Layer* layer = chair && chair->table ? chair->table->dishLayer() : nullptr;
  if (!layer || !dish) return;
  if (m_wait > 0 && m_wait % BITE == 0) layer->removeAllChildren();
  if (!layer->children().empty()) return;
  // With 400 frames left, bites is 0 and the side dishes are drawn. At 300, 200 and 100 it is 1, 2
  // and 3, which passes on 0, 1 and 2. The cap matters at 0 frames, where the division gives 4.
  const int bites = std::min((MEAL - m_wait) / BITE, 3);
  dish->drawSmallFood(DISH_X, DISH_Y, layer, bites == 0, std::max(bites - 1, 0));
}

// --- The bill ---

bool GuestInfo::canPay() const {
  return std::ranges::any_of(shop->cashierList, [](const auto& counter) { return !counter->noPath; });
}

bool GuestInfo::goToCounter() {
  m_counter = chooseCounter();
  if (!m_counter || !walkTo(m_counter->getFrontPos())) return false;
  // Counted from the moment they set out, so chooseCounter also reckons with guests on their way.
  // processAtCashier counts them out again.
  m_counter->cashier->addGuest();
  status = TO_CASHIER;
  return true;
}

// The one with the shortest queue.
CashierDeco* GuestInfo::chooseCounter() const {
  CashierDeco* best = nullptr;
  // Answering false makes the search visit every counter. Only a strictly shorter queue replaces
  // the best, so the random start decides between equals: queues of 2, 1 and 1 give the second
  // counter from a start at 0, and the third from a start at 2.
  tryFromAny(shop->cashierList, [&best](CashierDeco& counter) {
    if (!counter.noPath && (!best || counter.cashier->getGuestCnt() < best->cashier->getGuestCnt()))
      best = &counter;
    return false;
  });
  return best;
}

void GuestInfo::processToCashier() {
  if (!walk()) return;
  // Faces the opposite way to the counter: its direction 3 gives 1.
  if (m_counter) direction = (m_counter->direction + 2) % 4;
  status = QUEUING;
}

void GuestInfo::processAtCashierWaiting() {
  if (!m_counter) {
    walkOut();
    return;
  }
  CashierInfo& cashier = *m_counter->cashier;
  if (cashier.status != CashierInfo::IDLE) return;
  // Holds the cashier for this guest; the others in the queue ask again in each frame until
  // processAtCashier sets IDLE.
  cashier.status = CashierInfo::BUSY;
  m_wait = rules::framesToPay(cashier.getUpgradeLevel());
  status = PAYING;
}

void GuestInfo::processAtCashier() {
  // If the counter is gone, nothing is paid and the payment stays as it is; hasPaid decides what
  // follows.
  if (m_counter) {
    CashierInfo& cashier = *m_counter->cashier;
    if (m_wait == CASHIER_COUNTS) cashier.setCalc();
    if (m_wait == TILL_RINGS) cashier.playCalc();
    if (m_wait-- > 0) return;
    cashier.status = CashierInfo::IDLE;
    cashier.subGuest();
    cashier.playEffect();
    pay();
  }
  hasPaid();
}

void GuestInfo::pay() {
  if (payment < 1) return;
  // From below the player sees that something was sold upstairs.
  if (shop->isShown() || shop->number() == 1) {
    const engine::Vec2 counter = shop->getTileXY(m_counter->tileX, m_counter->tileY);
    NumberInfo::show(shop->restaurant->scene(), {.x = static_cast<int>(counter.x) + Shop::TILE_WIDTH,
                                                 .y = static_cast<int>(counter.y) - Shop::TILE_HEIGHT +
                                                      shop->number() * Shop::FLOOR_HEIGHT,
                                                 .amount = payment,
                                                 .delay = 1});
  }
  if (shop->restaurant->isOwn) shop->restaurant->scene()->addGold(payment);
  if (auto* test = shop->restaurant->mode<GradeTest>()) test->addScore(payment);
  // A payment of 0 is how CafeGuestInfo sees that the bill is settled and a chair comes next.
  payment = 0;
}

// --- And out ---

void GuestInfo::walkOut() {
  // Drops only the pointer, so the seat's state has to be set before walkOut is called.
  chair = nullptr;
  int door = -1;
  int second = -1;
  shop->getDoorIndex(door, second);
  const int wayOut = usesStair() ? second : door;
  if (wayOut >= 0 && walkTo(shop->getPointFromIndex(wayOut))) {
    status = TO_DOOR;
  } else {
    Init();  // nobody stays locked in
  }
}

void GuestInfo::processToDoor() {
  if (walk()) Exit();
}
