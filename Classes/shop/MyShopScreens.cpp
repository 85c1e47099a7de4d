#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "cookbook/CookBook.h"
#include "cookbook/CookingInfoPopup.h"
#include "deco/FoodPlacing.h"
#include "deco/OvenDeco.h"
#include "shop/MyShop.h"

// The screens and small popups that objects of the map open. One of each kind is open at most.

// --- Cook books ---

void MyShop::openCookbook(OvenDeco* oven) {
  if (cookBook) cookBook->closeClicked();
  oven->chef->playEffect();
  deletePopup();
  cookBook = engine::create<CookBook>(oven);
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
  deletePopup();
  slot = engine::create<Popup>(item);
  if (slot) addChild(slot, Z_NUMBER);
  m_kelpmoor->qtUtil->playEffect("pop_out");
}

void MyShop::openCookingInfoPopup(OvenDeco* oven) {
  openSmallPopup(cookingInfoPopup, oven);
}

bool MyShop::deletePopup() {
  const bool wasOpen = cookingInfoPopup;
  if (cookingInfoPopup) cookingInfoPopup->close();
  cookingInfoPopup = nullptr;
  return wasOpen;
}

// --- Carrying food ---

bool MyShop::openFoodMove(OvenDeco*, bool) {
  return false;
}

// --- Each frame ---

void MyShop::processScreens() {
  if (cookBook) cookBook->process();
  if (foodPlacing) foodPlacing->process();
  if (cookingInfoPopup) cookingInfoPopup->process();
}
