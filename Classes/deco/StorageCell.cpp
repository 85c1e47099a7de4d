#include "deco/StorageCell.h"

#include <utility>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "deco/ShopItemCell.h"
#include "deco/Storage.h"
#include "shop/Restaurant.h"
#include "shop/StorageManager.h"

void StoredItemCell::drawFacts() {
  drawReputation(item().getSp());
  drawGrade();
  InteriorInfo* stored = m_kelpmoor->storageManager->getStorageInfo(item().kind, item().itemId, item().grade);
  drawCount(stored ? stored->cnt : 0);
  // The player sees it now.
  node("sprNew")->setVisible(stored && std::exchange(stored->isNew, false));
}

bool StorageCell::init(Storage* window, ItemInfo* item) {
  m_window = window;
  if (!StoredItemCell::init(item)) return false;
  const auto bind = [this](const char* name,
                           void (StorageCell::*clicked)(engine::Object*, engine::ButtonEvent)) {
    button(name)->setHandler(engine::ButtonCallback(this, clicked), engine::ALL_BUTTON_EVENTS);
    button(name)->setEnabled(true);
  };
  bind("btnInstall", &StorageCell::installClicked);
  bind("btnSell", &StorageCell::sellClicked);
  return true;
}

void StorageCell::showChoice(bool visible) const {
  node("layerChoice")->setVisible(visible);
  button("btnSell")->setEnabled(item().canSell());
}

void StorageCell::tapped() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_window->choose(this);
}

void StorageCell::installClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!isTap(sender, event)) return;
  if (!item().checkSoldOut(ownRestaurant()->shown())) {
    placeFromWindow(item(), item().grade);
  } else if (item().kind == FOOD_TABLE) {
    tellFoodTableLimit();
  }
}

void StorageCell::sellClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (isTap(sender, event)) m_window->offerToSell(&item());
}
