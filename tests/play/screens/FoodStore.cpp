/*
 * Registers entries for the food store, its booster and skins, the manager's skill popup and the
 * pantry. Several popups here need another one beneath them, so their entries open the lower one
 * first and fetch it with openedPopup(). The booster entries differ only in two times, set
 * relative to the server's clock.
 */
#include "foodStore/FoodStore.h"
#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "cafe/ManagerSkillUp.h"
#include "cookbook/CookBookInfoManager.h"
#include "foodStore/FoodStoreBoosterPopup.h"
#include "foodStore/FoodStoreShelf.h"
#include "foodStore/FoodStoreSkinShop.h"
#include "foodStore/FoodStoreUpgrade.h"
#include "pantry/Pantry.h"
#include "pantry/PantryItemRemove.h"
#include "pantry/PantryManager.h"
#include "pantry/PantryUpgrade.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"

namespace {

// With some ingredients in it.
FloorAcc* pantry() {
  PantryManager& stored = *m_kelpmoor->pantryManager;
  // Fills an empty pantry only, so repeated openings do not add more. The loop varies all three
  // arguments: shelf 0 gets 0 and 3, shelf 3 gets 6 and 6.
  if (stored.getIngredientCnt() == 0)
    for (const int shelf : {0, 1, 2, 3}) stored.addIngredient(shelf, 2 * shelf, 3 + shelf);
  // The pantry belongs to floor 1, whereas store() looks on the default floor.
  return ownFloor(1)->pantry;
}

FoodStore& store() {
  return *ownFloor()->thing<FoodStore>();
}

void openShelf() {
  store().open(m_kelpmoor->userManager->cookBookInfoManager->getFoodInfo(0, 0, 1));
}

void openUpgrade() {
  // The upgrade popup takes the opened shelf as its first argument, so the shelf must be on screen
  // before openedPopup() asks for it.
  openShelf();
  openPopup<FoodStoreUpgrade>(openedPopup<FoodStoreShelf>(), store().getShelfInfo(1));
}

void openPantry() {
  Pantry::open(pantry());
}

// Both arguments are seconds from now. With 600 and 80000 the boost runs for ten more minutes and
// the start time lies about 22 hours ahead; with 0 and 80000 it has ended but that start is still
// to come; with 0 and 0 nothing is left to wait for.
void openBooster(int runs, int waits) {
  const double now = m_kelpmoor->userManager->getServerTimeSecs();
  m_kelpmoor->cafeManager->boostEndTime = now + runs;
  m_kelpmoor->cafeManager->boostStartTime = now + waits;
  openPopup<FoodStoreBoosterPopup>();
}

const Screens FOOD_STORE(Screens::RESTAURANT,
                         {
                             {"FoodStoreShelf", openShelf},
                             {"FoodStoreUpgrade", openUpgrade},
                             {"ManagerSkillUp", [] { openPopup<ManagerSkillUp>(engine::Callback<>()); }},
                             {"FoodStoreBoosterPopup, free", [] { openBooster(0, 0); }},
                             {"FoodStoreBoosterPopup, running", [] { openBooster(600, 80000); }},
                             {"FoodStoreBoosterPopup, waiting", [] { openBooster(0, 80000); }},
                             {"FoodStoreSkinShop", [] { openPopup<FoodStoreSkinShop>(&store()); }},
                             {"Pantry", openPantry},
                             {"PantryItemRemove",
                              [] {
                                openPantry();
                                // front() needs at least one ingredient, which pantry() has seen
                                // to while the pantry was being opened.
                                openPopup<PantryItemRemove>(openedPopup<Pantry>(),
                                                            m_kelpmoor->pantryManager->ingredients().front());
                              }},
                             {"PantryUpgrade",
                              [] {
                                openPantry();
                                openPopup<PantryUpgrade>(openedPopup<Pantry>());
                              }},
                         });

}  // namespace
