/*
 * Loads saved texts into the restaurant while its updates stand still, and passes some of the
 * floor's work on to the second floor.
 */
#include <algorithm>

#include "Kelpmoor.h"
#include "network/Request.h"
#include "shop/MapThing.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "user/UserManager.h"

bool MyShop::loadShop(const ShopTexts& saved) {
  stopUpdate();
  // Shop::loadShop can replace bgId, so the old value is kept to redraw the background only when
  // it differs.
  const int background = bgId;
  if (!Shop::loadShop(saved)) return false;
  if (bgId != background) changeBackground();
  // Not before the tables have their dishes, which are saved with it.
  if (restaurant->decoChanged) updateDeco(0);
  startUpdate();
  return true;
}

void MyShop::InitChars() {
  Shop::InitChars();
  if (Shop* above = cafe()) above->InitChars();
}

void MyShop::collectGuestsGold() {
  Shop::collectGuestsGold();
  if (Shop* above = cafe()) above->collectGuestsGold();
}

void MyShop::updateDeco(int checkDeco) {
  askServer(m_kelpmoor->userManager->updateDeco(checkDeco), this, &MyShop::onUpdateDecoCompleted);
}

void MyShop::onUpdateDecoCompleted() {
  restaurant->decoChanged = restaurant->storageChanged = false;
  restaurant->shown()->calculateSpecialPoint();
}

void MyShop::TreasureInit() {
  // The smaller number wins: a count of 7 with a maximum of 5 places 5.
  InitTreasure(std::min(player().treasureCnt, getMaxTreasureCnt()));
}
