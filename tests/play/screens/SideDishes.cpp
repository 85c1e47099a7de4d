/*
 * Opens the windows around side dishes by way of the plate, much as a player would: plate() opens
 * the dish, and storage() clicks on from there. The windows to compound and to sell are in turn
 * asked for by the storage window.
 */
#include "Kelpmoor.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/OvenDeco.h"
#include "fooddeco/FoodDeco.h"
#include "fooddeco/FoodDecoStorage.h"
#include "shop/FoodstuffStorageManager.h"
#include "shop/MyShop.h"
#include "shop/ShopInfoManager.h"
#include "tests/play/screens/Screens.h"
#include "user/Rewards.h"
#include "user/UserManager.h"

namespace {

FoodDeco* plate() {
  return openPopup<FoodDeco>(m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(0, 0, 0),
                             m_kelpmoor->myShop->ovenList[0], engine::Callback<>());
}

// With some side dishes in it, of which the server doesn't hear.
FoodDecoStorage* storage() {
  FoodstuffStorageManager& stored = *m_kelpmoor->foodstuffStorageManager;
  // Several lines call this in one game. Without the check the seven of the first kind would
  // become 14 at the second call.
  if (stored.getTotalCnt() == 0) {
    stored.add(0, 0, 0, 7);
    stored.add(0, 0, 3, 2);
    stored.add(0, 2, 14);
    stored.add(5, 1, 0, 120);
  }
  plate()->storageClicked();
  // The click returns no window, so the one it has opened is fetched afterwards.
  return openedPopup<FoodDecoStorage>();
}

FoodDecoItemInfo* clover() {
  // This is the shop's own entry, with the same three numbers as the first kind put into the
  // storage.
  return m_kelpmoor->shopInfoManager->getFoodDecoInfoById(0, 0, 0);
}

const Screens SIDE_DISHES(
    Screens::RESTAURANT,
    {
        {"FoodDecoShop", [] { plate()->decoClicked(); }},
        {"FoodDecoStorage",
         [] {
           FoodDecoStorage* window = storage();
           window->choose(dynamic_cast<DecoCell*>(window->cellAt(nullptr, 0)));
         }},
        {"CompoundFoodDecoStorageItemPopup", [] { storage()->offerToCompound(clover()); }},
        {"StorageSale, side dishes", [] { storage()->offerToSell(clover()); }},
        {"FoodDecoCollectEffect",
         [] { give(m_kelpmoor->myShop, {{.good = rules::SIDE_DISH, .sideDish = clover()}}); }},
    });

}  // namespace
