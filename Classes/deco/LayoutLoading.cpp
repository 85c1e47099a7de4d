/*
 * Takes the guests' gold first, and when that leaves earned gold, saves the shop before it asks
 * for the layout of the slot. Each answer starts the next step, and a refusal tells the failure
 * and leaves. Only a granted layout changes the player's slot index and rebuilds the floor.
 */
#include "deco/LayoutLoading.h"

#include "Kelpmoor.h"
#include "deco/DecoStorageManager.h"
#include "network/Request.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "user/SaveReason.h"
#include "user/UserManager.h"

bool LayoutLoading::init(int slot, int floor, engine::Callback<> loaded) {
  m_slot = slot;
  m_floor = floor;
  m_loaded = loaded;
  m_kelpmoor->myShop->collectGuestsGold();
  UserManager& user = *m_kelpmoor->userManager;
  if (player().getEarnGold() > 0) {
    askServer(user.updateShop(SaveReason::LAYOUT), this, &LayoutLoading::onUpdateShopCompleted);
  } else {
    getDecoInfo();
  }
  return true;
}

void LayoutLoading::onUpdateShopCompleted(const Request& answered) {
  if (answered.isGranted()) return getDecoInfo();
  answered.tellFailure();
  leave();
}

void LayoutLoading::getDecoInfo() {
  askServer(m_kelpmoor->decoStorageManager->getDecoInfo(m_slot, m_floor), this,
            &LayoutLoading::onGetDecoInfoCompleted);
}

void LayoutLoading::onGetDecoInfoCompleted(const Request& answered) {
  if (!answered.isGranted()) {
    answered.tellFailure();
    m_kelpmoor->myShop->InitChars();  // everybody had to pay and go
    return leave();
  }
  // Set before m_loaded runs, so that whoever is called there already finds the new slot for this
  // floor.
  player().storageIndex.at(m_floor) = m_slot;
  m_loaded();
  leave();
  ownFloor(m_floor)->loadShop(m_kelpmoor->decoStorageManager->loaded);
}
