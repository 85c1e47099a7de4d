#include "foodStore/FoodStore.h"
#include "Kelpmoor.h"
#include "app/Options.h"
#include "cafe/Cafe.h"
#include "cafe/CafeManager.h"
#include "cafe/ManagerSkillUp.h"
#include "cipher/Base64.h"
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
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"

namespace {

// A new cafe, with some ingredients in its pantry.
Cafe& cafe() {
  if (!ownCafe()) {
    const auto starter = [](const char* name) {
      return cipher::base64_encode(
          app::readNamedFile(std::string(SOURCE_DIR "/server/starter/cafe/") + name + ".xml"));
    };
    ShopTexts& texts = m_kelpmoor->cafeManager->texts;
    texts[DECO_INFO] = starter("decoInfo");
    texts[FOOD_INFO] = starter("foodInfo");
    texts[FOOD_BASE_INFO] = starter("foodBaseInfo");
    texts[MANAGER_INFO] = starter("managerInfo");
    texts[CHEF_INFO] = starter("chefInfo");
    texts[CASHIER_INFO] = starter("cashierInfo");
    // Nobody orders anything yet.
    m_kelpmoor->cafeManager->togoGuestTime.fill(m_kelpmoor->userManager->getServerTimeSecs());
    Cafe::open(ownFloor());
    for (const int shelf : {0, 1, 2, 3})
      m_kelpmoor->pantryManager->addIngredient(shelf, 2 * shelf, 3 + shelf);
  }
  return *ownCafe();
}

FoodStore& store() {
  cafe();
  return *ownFloor()->thing<FoodStore>();
}

void openShelf() {
  store().open(m_kelpmoor->userManager->cookBookInfoManager->getFoodInfo(0, 0, 1));
}

void openUpgrade() {
  openShelf();
  openPopup<FoodStoreUpgrade>(openedPopup<FoodStoreShelf>(), store().getShelfInfo(1));
}

void openPantry() {
  Pantry::open(cafe().pantry);
}

void openBooster(int runs, int waits) {
  store();
  const double now = m_kelpmoor->userManager->getServerTimeSecs();
  m_kelpmoor->cafeManager->boostEndTime = now + runs;
  m_kelpmoor->cafeManager->boostStartTime = now + waits;
  openPopup<FoodStoreBoosterPopup>();
}

const Screens FOOD_STORE(Screens::RESTAURANT,
                         {
                             {"FoodStoreShelf", openShelf},
                             {"FoodStoreUpgrade", openUpgrade},
                             {"ManagerSkillUp",
                              [] {
                                cafe();
                                openPopup<ManagerSkillUp>(engine::Callback<>());
                              }},
                             {"FoodStoreBoosterPopup, free", [] { openBooster(0, 0); }},
                             {"FoodStoreBoosterPopup, running", [] { openBooster(600, 80000); }},
                             {"FoodStoreBoosterPopup, waiting", [] { openBooster(0, 80000); }},
                             {"FoodStoreSkinShop", [] { openPopup<FoodStoreSkinShop>(&store()); }},
                             {"Pantry", openPantry},
                             {"PantryItemRemove",
                              [] {
                                openPantry();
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
