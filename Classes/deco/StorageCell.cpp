/*
 * Shows one stored piece in the storage list, with buttons to install and to sell it. A tap on the
 * cell itself and a wish to sell go to the window, which handles choice and sale; installing
 * starts from here and hands the piece over for placing on the shown floor.
 */
#include "deco/StorageCell.h"

#include <utility>

#include "deco/InteriorInfo.h"
#include "deco/ShopItemCell.h"
#include "deco/Storage.h"
#include "deco/ThingShelves.h"
#include "shop/Restaurant.h"

bool StorageCell::init(Storage* window, InteriorInfo* stored) {
  m_window = window;
  if (!OwnedItemCell::init(itemOf(*stored), stored->cnt)) return false;
  // The player sees it now.
  node("sprNew")->setVisible(std::exchange(stored->isNew, false));
  bind("btnInstall", {this, &StorageCell::installClicked});
  bind("btnSell", {this, &StorageCell::sellClicked});
  return true;
}

void StorageCell::showChoice(bool visible) const {
  OwnedItemCell::showChoice(visible);
  button("btnSell")->setEnabled(item().canSell());
}

void StorageCell::onButtonClicked() {
  m_window->choose(this);
}

void StorageCell::installClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (isTap(sender, event)) installItem();
}

void StorageCell::installItem() const {
  // When checkSoldOut holds the piece back, nothing is placed. Only a food table explains itself.
  if (!item().checkSoldOut(ownRestaurant()->shown())) {
    placeFromWindow(item(), item().grade);
  } else if (item().kind == FOOD_TABLE) {
    tellFoodTableLimit();
  }
}

void StorageCell::sellClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (isTap(sender, event)) m_window->offerToSell(&item());
}
