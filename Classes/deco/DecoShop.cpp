/*
 * Runs the decoration shop's window and, during two steps of the tutorial, narrows it to the one
 * thing that the player has to get. task() looks up the current step each time, and the limits on
 * tabs and shelves, the scrolling and the pointing hand all follow from it. In its other narrowed
 * form the shop sells currencies alone, which m_sellsOnlyCurrencies records for showTabs.
 */
#include "deco/DecoShop.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/Text.h"
#include "deco/Furnishing.h"
#include "deco/ShopItemCell.h"
#include "deco/ShopShelves.h"
#include "deco/Shopping.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tutorial/TutorialManager.h"

namespace {

constexpr int TABS = 6;

// What the tutorial sends the player here for, and on which shelf it lies.
constexpr struct {
  int step;
  DecoShop::Tab tab;
  int shelf;
} TASKS[] = {{rules::HIRE_CHEF, DecoShop::KITCHEN, 1}, {rules::BUY_DECORATION, DecoShop::ROOM, 2}};

const auto* task() {
  for (const auto& task : TASKS)
    if (m_kelpmoor->tutorialManager->checkTutorial(task.step)) return &task;
  // Both returns must deduce the same pointer type, so the null is cast to that of the table's
  // entries.
  return static_cast<decltype(&TASKS[0])>(nullptr);
}

// Whatever can be sold or put away there can be had again.
bool isFurnishing() {
  return ownRestaurant()->mode<Furnishing>();
}

}  // namespace

bool DecoShop::init() {
  if (!openAt(&Shop::shopPlace, shopTabs())) return false;
  if (!task()) showWay("hud/storage.png", storageClicked);
  return true;
}

bool DecoShop::init(Tab tab, int shelf) {
  if (!init()) return false;
  open(tab, shelf);
  return true;
}

bool DecoShop::init(Currency currency) {
  // A Currency serves as the shelf's number here, so the order of that enum has to match the
  // shelves of the tab.
  if (!init(CURRENCIES, currency)) return false;
  // Set before showTabs, which does nothing without it.
  m_sellsOnlyCurrencies = true;
  showTabs();
  button("btnMove")->setVisible(false);
  return true;
}

void DecoShop::listChanged() {
  if (task()) showTask();
  const bool sellsNothing = tab() == CURRENCIES && shelf() == GIFT_CARDS && cellCount(nullptr) == 0;
  node("labelNothing")->setVisible(sellsNothing);
  if (sellsNothing)
    label("labelNothing")
        ->setText(tr("이 기기에서는 현금으로 판매하는 상품이 없습니다.\n\n{}",
                     "Nothing is sold for real money on this machine.\n\n{}", sourcesOfGiftCards()));
}

void DecoShop::offersChanged() {
  setTabs(shopTabs());
  // Has to follow setTabs, so that the tabs that aren't for sale here are hidden on the new set
  // too.
  showTabs();
  followOffers();
}

void DecoShop::showTabs() const {
  if (!m_sellsOnlyCurrencies) return;
  for (int tab = 0; tab < TABS; ++tab) tabButton(tab)->setVisible(tab == CURRENCIES);
}

// --- The tutorial leads to one thing ---

bool DecoShop::mayOpen(int tab) const {
  // Relies on the order of Tab: the step for the chef opens KITCHEN alone, the one for a
  // decoration KITCHEN and ROOM. While furnishing, both are open in either step.
  return !task() || tab <= (isFurnishing() ? ROOM : task()->tab);
}

bool DecoShop::mayOpenShelf(int shelf) const {
  return !task() || shelf == task()->shelf || isFurnishing();
}

// In the middle of the screen, wherever the player has leafed before.
void DecoShop::showTask() {
  const int place = placeOfTask();
  if (place < 0) return;
  // With a list 900 wide and cards of 200, place 3 gives 450 - 700 = -250, which brings the card's
  // middle from 700 to 450. The clamp keeps the list from being pulled past either end.
  const float middle = m_list->size().width / 2 - (static_cast<float>(place) + 0.5F) * DecoCell::SIZE.width;
  m_list->setOffset({std::clamp(middle, m_list->minOffset().x, 0.0F), 0});
}

HandPlace DecoShop::taught() {
  if (!task() || m_kelpmoor->tutorialManager->isTaskPlaced()) return {};
  // Leads one step at a time: first to the tab, then to the shelf, and at last to the card itself.
  if (tab() != task()->tab) return tabButton(task()->tab);
  if (shelf() != task()->shelf) return shelfButton(task()->shelf);
  return {m_list->cellInSight(placeOfTask()), {140, 200}};
}

int DecoShop::placeOfTask() {
  // Asks the cards that the open shelf offers, so the answer holds for that shelf and has to be
  // looked up again after a change.
  for (int i = 0; i < cellCount(nullptr); ++i) {
    const auto* card = dynamic_cast<const ShopItemCell*>(cellAt(nullptr, i));
    if (card && card->isTaught()) return i;
  }
  return -1;
}
