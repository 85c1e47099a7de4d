/*
 * Opens the cook book, the two info popups and the placing of dishes, each held in a slot of its
 * own, and drives whatever is open from processScreens. A slot is empty while its screen is closed
 * or couldn't be created.
 */
#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "cookbook/CookBook.h"
#include "cookbook/CookingInfoPopup.h"
#include "cookbook/FoodMove.h"
#include "deco/FoodMoveFromFoodTable.h"
#include "deco/FoodTable.h"
#include "deco/FoodTableInfoPopup.h"
#include "deco/OvenDeco.h"
#include "shop/MyShop.h"

// The screens and small popups that objects of the map open. One of each kind is open at most.

// --- Cook books ---

void MyShop::openCookbook(OvenDeco* oven) {
  if (cookBook) cookBook->closeClicked();
  oven->chef->playEffect();
  deletePopup();
  cookBook = engine::create<CookBook>(oven);
  // Without a book the menus must stay visible, since cookBookClosed wouldn't come to show them
  // again.
  if (!cookBook) return;
  addChild(cookBook, Z_POPUP);
  if (m_menuLayer) m_menuLayer->setVisible(false);
}

void MyShop::cookBookClosed() {
  cookBook = nullptr;
  if (m_menuLayer) m_menuLayer->setVisible(true);
}

// --- Small popups ---

template <class Popup, class Item>
void MyShop::openSmallPopup(engine::Weak<Popup>& slot, Item* item) {
  // Closes both kinds, so the two info popups are never open together through this path.
  deletePopup();
  slot = engine::create<Popup>(item);
  if (slot) addChild(slot, Z_NUMBER);
  m_kelpmoor->qtUtil->playEffect("pop_out");
}

void MyShop::openCookingInfoPopup(OvenDeco* oven) {
  openSmallPopup(cookingInfoPopup, oven);
}

void MyShop::openFoodTableInfoPopup(FoodTable* table) {
  if (!gradeTest) openSmallPopup(foodTableInfoPopup, table);
}

bool MyShop::deletePopup() {
  const auto close = [](auto& slot) {
    const bool wasOpen = slot;
    if (wasOpen) slot->close();
    slot = nullptr;
    return wasOpen;
  };
  const bool wasOpen = close(cookingInfoPopup);
  // close has to stand first: with wasOpen in front, || would skip the second popup whenever the
  // first had been open.
  return close(foodTableInfoPopup) || wasOpen;
}

// --- Dishes on their way ---

bool MyShop::openFoodMove(OvenDeco* oven, bool drag) {
  deletePopup();
  foodPlacing = engine::create<FoodMove>(oven, drag);
  // The menus go only when there is a dish to place; otherwise false is returned and they stay.
  if (foodPlacing) hideMenus();
  return foodPlacing;
}

bool MyShop::openFoodMoveFromFoodTable(FoodTable* table) {
  foodPlacing = engine::create<FoodMoveFromFoodTable>(table);
  if (foodPlacing) hideMenus();
  return foodPlacing;
}

// --- Each frame ---

void MyShop::processScreens() {
  if (cookBook) cookBook->process();
  if (foodPlacing) foodPlacing->process();
  if (cookingInfoPopup) cookingInfoPopup->process();
  if (foodTableInfoPopup) foodTableInfoPopup->process();
}
