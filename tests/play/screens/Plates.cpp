#include "Kelpmoor.h"
#include "cookbook/CookBook.h"
#include "fooddeco/FoodDeco.h"
#include "fooddeco/FoodDecoUpgrade.h"
#include "fooddeco/FoodDecoUpgradePopup.h"
#include "shop/FoodstuffStorageManager.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopInfoManager.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"

namespace {

const FoodDecoItemInfo& entry(int id) {
  return *m_kelpmoor->shopInfoManager->getFoodDecoInfoById(0, 2, id);
}

// With three side dishes, of which the last one is new.
FoodDeco* decorate() {
  OvenDeco* oven = m_kelpmoor->myShop->ovenList[0];
  FoodInfo* recipe = m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(0, 0, 0);
  recipe->grade = 4;
  recipe->sideDishes.clear();
  for (const auto& [id, x] : {std::pair(2, -110), std::pair(10, 90)}) {
    FoodDecoItemInfo* dish = entry(id).clone();
    dish->x = x;
    dish->y = 130;
    recipe->sideDishes.emplace_back(dish);
  }
  m_kelpmoor->foodstuffStorageManager->add(0, 2, 5, 12);
  auto* editor = openPopup<FoodDeco>(recipe, oven, engine::Callback<>());
  editor->installItem(entry(5), FoodDeco::FROM_SHOP);
  return editor;
}

FoodDecoUpgrade* upgrade() {
  FoodDeco* editor = decorate();
  editor->closeClicked();
  auto* screen = openPopup<FoodDecoUpgrade>(editor);
  screen->upgrade(editor->sideDishes()[0], entry(8));
  return screen;
}

const Screens PLATES(Screens::RESTAURANT, {
                                              {"FoodDeco", [] { decorate(); }},
                                              {"FoodDecoUpgrade", [] { upgrade(); }},
                                              {"FoodDecoUpgradePopup",
                                               [] {
                                                 FoodDecoUpgrade* screen = upgrade();
                                                 openPopup<FoodDecoUpgradePopup>(screen, entry(0).clone());
                                               }},
                                          });

}  // namespace
