/*
 * Lists the screens of the cookbook, the album and an oven at work. recipe() and oven() return the
 * game's own objects and not copies, so what is changed on them stays for later screens. The
 * oven's state and the album's tab are set before the popup that shows them is opened.
 */
#include "cookbook/CookBook.h"
#include "Kelpmoor.h"
#include "cookbook/Album.h"
#include "cookbook/BoostPopup.h"
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/CookingCompletePopup.h"
#include "cookbook/CookingInfoPopup.h"
#include "cookbook/FoodHelp.h"
#include "cookbook/FoodLevelUp.h"
#include "cookbook/FoodUpgrade.h"
#include "deco/OvenDeco.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"

namespace {

FoodInfo* recipe(int id) {
  return m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(0, id, 0);
}

// Where ramen for thirty cooks, or is ready.
OvenDeco* oven(int status) {
  OvenDeco* oven = m_kelpmoor->myShop->ovenList[0];
  auto* cooking = engine::make<CookingInfo>();
  cooking->chefId = oven->itemId;
  cooking->quantity = 30;
  cooking->cost = 300;
  cooking->status = status;
  cooking->creDate = m_kelpmoor->userManager->getServerTimeSecs();
  cooking->endTime = cooking->creDate + 60;
  // Replaces whatever the oven was cooking, so there is exactly one dish however often this is
  // called. A cost of 300 for 30 comes to 10 each.
  oven->cookings = {cooking};
  return oven;
}

void openAlbum(int tab) {
  recipe(0)->cookingCnt = 5000;
  // Follows the count, so that the grade can be worked out from the 5000 just set.
  recipe(0)->setGrade();
  // Album takes no tab when it is opened, so the tab goes into the place the restaurant remembers.
  ownRestaurant()->albumPlace.tab = tab;
  openPopup<Album>();
}

// FoodHelp is told of one lock, the level; the other members of RecipeLocks keep their defaults.
// FoodLevelUp takes the recipe itself and FoodUpgrade a pointer to it, so recipe 2 has to exist
// for both.
const Screens COOKBOOK(
    Screens::RESTAURANT,
    {
        {"CookBook", [] { CookBook::open(oven(CookingInfo::COOKING)); }},
        {"Album", [] { openAlbum(KITCHEN_RECIPES); }},
        {"Album, second floor", [] { openAlbum(CAFE_RECIPES); }},
        {"Album, seasons", [] { openAlbum(SEASONAL_RECIPES); }},
        {"FoodHelp", [] { openPopup<FoodHelp>(recipe(5), RecipeLocks{.level = true}); }},
        {"FoodUpgrade", [] { openPopup<FoodUpgrade>(recipe(2), engine::Callback<>()); }},
        {"FoodLevelUp", [] { openPopup<FoodLevelUp>(*recipe(2)); }},
        {"BoostPopup", [] { openPopup<BoostPopup>(nullptr); }},
        {"CookingCompletePopup", [] { openPopup<CookingCompletePopup>(nullptr, 12); }},
        {"CookingInfoPopup", [] { openPopup<CookingInfoPopup>(oven(CookingInfo::COOKING)); }},
        {"CookingInfoPopup, ready", [] { openPopup<CookingInfoPopup>(oven(CookingInfo::DONE)); }},
    });

}  // namespace
