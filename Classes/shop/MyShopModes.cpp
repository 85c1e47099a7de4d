/*
 * Keeps the mode that the restaurant is busy with, from enter to leave, and hides the status bar's
 * menus meanwhile.
 */
#include "common/Popup.h"
#include "deco/Cleaner.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "deco/TogoTable.h"
#include "shop/BubblePopup.h"
#include "shop/MapThing.h"
#include "shop/MyShop.h"
#include "shop/StatusBar.h"

bool MyShop::enter(Mode* begun) {
  m_mode = begun;
  if (begun && statusBar) statusBar->hideMenus();
  return begun;
}

void MyShop::leave(const Mode* ended) {
  // A mode that ends after another has begun must not clear the new one or bring the menus back.
  if (m_mode != ended) return;
  m_mode = nullptr;
  if (statusBar) statusBar->showMenus();
  if (!statusBar || statusBar->uiMode() != StatusBar::UI_BARE) enableBalloons(true);
}

bool MyShop::deletePopup() {
  bool wasOpen = false;
  // Ends only because a closed bubble is no longer found by openedPopup.
  while (BubblePopup* bubble = openedPopup<BubblePopup>()) {
    bubble->close();
    wasOpen = true;
  }
  return wasOpen;
}

void MyShop::enableBalloons(bool on) {
  const Shop* floor = getShop();
  const auto enable = [on](const auto& items) {
    for (const auto& item : items) on ? item->exitDeco() : item->enterDeco();
  };
  enable(floor->ovenList);
  enable(floor->foodTableList);
  enable(floor->floorAccList);
  enable(floor->cleanerList);
  enable(floor->togoTableList);
  for (const auto& thing : things) thing->enableBalloon(on);
}
