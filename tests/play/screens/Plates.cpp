#include "Kelpmoor.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/OvenDeco.h"
#include "fooddeco/FoodDeco.h"
#include "fooddeco/FoodDecoUpgrade.h"
#include "fooddeco/FoodDecoUpgradePopup.h"
#include "shop/FoodstuffStorageManager.h"
#include "shop/MyShop.h"
#include "shop/ShopInfoManager.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"

namespace {

const FoodDecoItemInfo& entry(int id) {
  return *m_kelpmoor->shopInfoManager->getFoodDecoInfoById(0, 2, id);
}

// With these side dishes on it, of which the server doesn't know.
FoodDeco* plate(std::initializer_list<int> dishes) {
  // What another screen has given is nothing that the server knows, either, and it would refuse the plate.
  m_kelpmoor->foodstuffStorageManager->Init();
  FoodInfo* recipe = m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(0, 0, 0);
  recipe->sideDishes.clear();
  for (const int id : dishes) recipe->sideDishes.emplace_back(entry(id).clone());
  return openPopup<FoodDeco>(recipe, m_kelpmoor->myShop->ovenList[0], engine::Callback<>());
}

const Screens PLATES(Screens::RESTAURANT,
                     {
                         {"FoodDeco", [] { plate({})->installItem(entry(5), FoodDeco::FROM_SHOP); }},
                         {"FoodDecoUpgrade",
                          [] {
                            openPopup<FoodDecoUpgrade>(plate({0, 8, 14}));
                          }},
                         {"FoodDecoUpgradePopup",
                          [] { openPopup<FoodDecoUpgradePopup>(nullptr, entry(0).clone()); }},
                     });

}  // namespace
