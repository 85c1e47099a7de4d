/*
 * Builds the tabs and lists of side dishes from the catalogue, opens them as a window, and brings
 * the plate back when that closes.
 */
#include "fooddeco/FoodDecoWindow.h"

#include "Kelpmoor.h"
#include "shop/FoodstuffStorageManager.h"
#include "shop/ShopInfoManager.h"

bool FoodDecoWindow::openAt(DecoPlace Shop::*place, const char* title) {
  if (!DecoWindow::openAt(place, tabs(), "ccb/cooking/decofood_list.ccbi")) return false;
  label("labelTitle")->setText(title);
  return true;
}

void FoodDecoWindow::closeClicked() {
  DecoWindow::closeClicked();
  plate().showAgain();
}

void FoodDecoWindow::install(const FoodDecoItemInfo& dish, FoodDeco::Source source) {
  // When the plate doesn't take the dish, the window stays open for another choice.
  if (plate().installItem(dish, source)) closeClicked();
}

// The first side dish of a list stands for all of them.
std::vector<DecoTab> FoodDecoWindow::tabs() {
  const FoodstuffStorageManager& storage = *m_kelpmoor->foodstuffStorageManager;
  std::vector<DecoTab> tabs(SIDE_DISH_CATEGORIES);
  for (int category = 0; category < SIDE_DISH_CATEGORIES; ++category) {
    // Each list needs at least one dish in the catalogue, as front() is undefined on an empty one.
    // The entries are asked for later, through the derived class's entriesOf.
    for (int list = 0; list < storage.getSubCategoryCnt(category); ++list)
      tabs[category].shelves.push_back(
          {.picture = m_kelpmoor->shopInfoManager->foodDecos(category, list).front()->largePicture,
           .entries = [this, category, list] { return entriesOf(category, list); }});
  }
  return tabs;
}
