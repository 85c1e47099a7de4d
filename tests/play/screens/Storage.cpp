/*
 * Opens the popups of the food storage, and the restaurant's state for moving food out of it. The
 * entries share the game's own managers: storage() adds the dishes that are missing and hands over
 * the furniture, window() opens the main popup on it, and the other popups are opened on one of
 * the two.
 */
#include "Kelpmoor.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/FloorAcc.h"
#include "foodStorage/FoodMoveFromStorage.h"
#include "foodStorage/FoodStorage.h"
#include "foodStorage/FoodStorageFillUp.h"
#include "foodStorage/FoodStorageItemPopup.h"
#include "foodStorage/FoodStorageManager.h"
#include "foodStorage/FoodStorageSkillUp.h"
#include "foodStorage/FoodStorageSkinShop.h"
#include "foodStorage/FoodStorageUpgrade.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"

namespace {

// With two dishes in it.
FloorAcc* storage() {
  FoodStorageManager& storages = *m_kelpmoor->foodStorageManager;
  for (const int id : {0, 1}) {
    const FoodInfo* recipe = m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(0, id, 0);
    // Dish 0 gets 640 portions and dish 1 gets 40. A dish that is there already is left alone, so
    // opening several screens one after the other doesn't pile up more.
    if (storages.getQuantity(0, id, 0) == 0) storages.addFood(recipe, 640 - 600 * id, 0);
  }
  return ownFloor()->foodStorage;
}

FoodStorage* window() {
  FoodStorage::open(storage());
  return openedPopup<FoodStorage>();
}

FoodStorageInfo* slot() {
  return m_kelpmoor->foodStorageManager->getFoodStorageInfo(0, 0);
}

const Screens STORAGE(Screens::RESTAURANT,
                      {
                          {"FoodStorage", [] { window(); }},
                          {"FoodStorageItemPopup", [] { window()->slotClicked(slot()); }},
                          {"FoodStorageFillUp", [] { openPopup<FoodStorageFillUp>(window()); }},
                          {"FoodStorageSkillUp", [] { openPopup<FoodStorageSkillUp>(window()); }},
                          {"FoodStorageSkinShop", [] { openPopup<FoodStorageSkinShop>(storage()); }},
                          {"FoodStorageUpgrade", [] { openPopup<FoodStorageUpgrade>(window()); }},
                          {"FoodMoveFromStorage",
                           [] {
                             // A statement of its own, because C++ leaves open which argument is
                             // evaluated first, and the dishes have to be in before slot() looks
                             // one up.
                             FloorAcc* from = storage();
                             ownRestaurant()->enter<FoodMoveFromStorage>(from, slot(), 30);
                           }},
                      });

}  // namespace
