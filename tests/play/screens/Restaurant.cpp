/*
 * Opens the restaurant itself, its questions, its score and its menus. Most lines make a popup
 * directly, but the menus go through the handlers of their buttons, and Furnishing is entered as a
 * task of the restaurant. Some helpers change the running shop first, and nothing here undoes
 * that.
 */
#include "shop/Restaurant.h"
#include "Kelpmoor.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/ChairInfo.h"
#include "deco/FoodTable.h"
#include "deco/FoodTableInfoPopup.h"
#include "deco/Furnishing.h"
#include "effect/LegendRecipeOpen.h"
#include "effect/SocialLevelUp.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopScore.h"
#include "shop/StatusBar.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"

namespace {

const FoodInfo& ramen() {
  // This is the cookbook's own entry and not a copy, hence the const. Whoever wants to change it
  // has to clone it, as table() does.
  return *m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(0, 0, 0);
}

FoodTable* table() {
  FoodTable* table = m_kelpmoor->myShop->foodTableList[0];
  // The clone keeps the 30 portions out of the cookbook. Each call serves a new dish, so the count
  // is 30 again even if guests have eaten from the last one.
  table->food = ramen().clone();
  table->food->quantity = 30;
  return table;
}

void ask(QtPopupType type) {
  // The text is the same for each type, so the screens differ just by what the type brings. The
  // last argument is empty, as no answer is needed.
  askAnswer(type, tr("게임을 종료하시겠어요?", "Do you want to quit the game?"), {});
}

void press(const char* name) {
  // The name has to be that of a button in the status bar, since the result is used at once.
  // Calling the handler needs no position on the screen, so it works the same at each frame size.
  auto* button = statusBar()->find<engine::Button>(name);
  button->handler()(button, engine::ButtonEvent::ReleaseInside);
}

// Nobody can sit down from now on, in the layout that counts.
void takeTablesAway() {
  player().savedStorageIndex = player().storageIndex;
  // The tables stay in the list of the floor, and just the links from the chairs are cut.
  for (const auto& chair : ownFloor()->chairList) chair->table = nullptr;
}

// The first line does nothing, because the restaurant already stands there when the list is looked
// at.
const Screens RESTAURANT(Screens::RESTAURANT,
                         {
                             {"MyShop", [] {}},
                             {"QtPopup", [] { ask(POPUP_CONFIRM); }},
                             {"QtPopup, two buttons", [] { ask(POPUP_STORAGE_OR_BUY); }},
                             {"QtPopup, grade", [] { ask(POPUP_GRADE_TEST_5); }},
                             {"ShopScore", [] { openPopup<ShopScore>(ownFloor()); }},
                             {"ShopScore, without tables",
                              [] {
                                takeTablesAway();
                                openPopup<ShopScore>(ownFloor());
                              }},
                             {"Chairs without tables",
                              [] {
                                takeTablesAway();
                                // No popup is made here. The check is called directly, after the
                                // links are gone, instead of waiting for the game to do it.
                                ownFloor()->checkChairs(true);
                              }},
                             {"FoodTableInfoPopup", [] { openPopup<FoodTableInfoPopup>(table()); }},
                             {"LegendRecipeOpen",
                              [] {
                                openPopup<LegendRecipeOpen>(ramen().getName(), ramen().getLargePicture());
                              }},
                             {"SocialLevelUp", [] { openPopup<SocialLevelUp>(); }},
                             {"Furnishing", [] { m_kelpmoor->myShop->restaurant->enter<Furnishing>(); }},
                             {"StatusBar, main menu", [] { press("btnMain"); }},
                             {"StatusBar, social menu", [] { press("btnSocial"); }},
                         });

}  // namespace
