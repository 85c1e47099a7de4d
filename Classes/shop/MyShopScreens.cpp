#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "cookbook/CookBook.h"
#include "cookbook/CookingInfoPopup.h"
#include "deco/OvenDeco.h"
#include "shop/MyShop.h"

// The screens and small popups that objects of the map open. One of each kind is open at most.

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

void MyShop::openCookingInfoPopup(OvenDeco* oven) {
  deletePopup();
  cookingInfoPopup = engine::create<CookingInfoPopup>(oven);
  if (cookingInfoPopup) addChild(cookingInfoPopup, Z_NUMBER);
  m_kelpmoor->qtUtil->playEffect("pop_out");
}

bool MyShop::deletePopup() {
  const bool wasOpen = cookingInfoPopup;
  if (cookingInfoPopup) cookingInfoPopup->close();
  cookingInfoPopup = nullptr;
  return wasOpen;
}
