/*
 * Answers for one restaurant, the player's or a friend's, what differs between the two and between
 * its floors, and holds the one task that may occupy it. enter() clears fingers, popups and menus
 * out of the way of a task, leave() brings menus and balloons back, and in between the task
 * decides whether the world stands still.
 */
#include "shop/Restaurant.h"

#include "Kelpmoor.h"
#include "cafe/FriendCafeManager.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "deco/TableInfo.h"
#include "deco/TogoTable.h"
#include "engine/Host.h"
#include "engine/input/Input.h"
#include "engine/skeleton/Skeleton.h"
#include "rules/Recipes.h"
#include "shop/BubblePopup.h"
#include "shop/MapThing.h"
#include "shop/Shop.h"
#include "shop/StatusBar.h"
#include "user/UserInfo.h"

Restaurant::Restaurant(UserInfo* whose, CookBookInfoManager* books, bool ofThePlayer)
    : isOwn(ofThePlayer), owner(whose), recipes(books) {
  recipes->restaurant = this;
}

Restaurant::~Restaurant() = default;

// --- Floors ---

Shop* Restaurant::floor(int number) const {
  return number >= 0 && number < std::ssize(m_floors) ? m_floors[number].get() : nullptr;
}

void Restaurant::setFloor(int number, Shop* shop) {
  // The floor holds its restaurant strongly, while the restaurant holds its floors only weakly, so
  // the two don't keep each other alive. A number other than 0 or 1 throws.
  m_floors.at(number) = shop;
  if (shop) shop->restaurant = this;
}

CafeManager& Restaurant::cafeRecord() const {
  return isOwn ? *m_kelpmoor->cafeManager : *m_kelpmoor->friendCafeManager;
}

Upgradable* Restaurant::findOutside(int category, int itemId) const {
  for (const auto& thing : scene()->things)
    if (Upgradable* found = thing->upgradable(category, itemId)) return found;
  return nullptr;
}

int& Restaurant::specialPoint(int floor) const {
  return floor == 1 ? cafeRecord().specialPoint : owner->specialPoint;
}

bool Restaurant::isFrozen() const {
  return !isInFront() || (m_mode && m_mode->stopsWorld());
}

bool Restaurant::isInFront() const {
  return isOwn != m_kelpmoor->m_bVisiting;
}

void Restaurant::show(bool on) const {
  if (const Shop* first = scene()) first->shopLayer()->setVisible(on);
  const StatusBar* bar = isOwn ? statusBar() : nullptr;
  if (bar) on ? bar->showMenus() : bar->hideMenus();
}

// --- Modes ---

bool Restaurant::enter(Mode* begun) {
  // A null task leaves fingers, popups and menus alone, but it still replaces the current mode,
  // and the answer is false.
  if (begun) {
    engine::host().input().dropFingers();
    deletePopup();
  }
  m_mode = begun;
  if (StatusBar* bar = begun ? statusBar() : nullptr) {
    bar->hideMenus();
    if (begun->showsCounters()) bar->showCounters();
  }
  return begun;
}

void Restaurant::leave(const Mode* ended) {
  // A task that has been replaced can't end its successor.
  if (m_mode != ended) return;
  m_mode = nullptr;
  if (const StatusBar* bar = statusBar()) bar->showMenus();
  showBalloons();
}

bool Restaurant::isInGradeTest() const {
  return m_mode && m_mode->isGradeTest();
}

void Restaurant::showBalloons() {
  // Without a bar, as in a friend's restaurant, the balloons show.
  const StatusBar* bar = isOwn ? statusBar() : nullptr;
  enableBalloons(!bar || bar->uiMode() != StatusBar::UI_BARE);
}

void Restaurant::enableBalloons(bool on) {
  m_showsBalloons = on;
  if (const Shop* shop = shown()) shop->enableBalloons(on);
}
