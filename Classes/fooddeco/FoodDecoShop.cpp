/*
 * Lists the side dishes on sale and passes a tapped one to the editor behind it. While the
 * editor's plate is the tutorial's, the shop opens at one given dish, and other dishes, tabs,
 * shelves and the way to the storage are closed.
 */
#include "fooddeco/FoodDecoShop.h"

#include "Kelpmoor.h"
#include "common/Text.h"
#include "engine/system/Log.h"
#include "fooddeco/FoodDecoCell.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "tutorial/TutorialSteps.h"

namespace {

// The tutorial sends the player here for a fried egg.
constexpr int TAUGHT_CATEGORY = 0;
constexpr int TAUGHT_LIST = 2;
constexpr int TAUGHT_DISH = 5;  // also its place in the list

bool isTaught() {
  // Needs an open editor, which is used without a check.
  return openedPopup<FoodDeco>()->isTaught();
}

// It lies in the middle of the screen.
void goToTaughtDish(DecoPlace& place) {
  place.tab = TAUGHT_CATEGORY;
  place.tabs[TAUGHT_CATEGORY].shelf = TAUGHT_LIST;
  // Half a screen less the distance to the middle of the dish's cell. With a screen 1080 wide and
  // cells of 200, that is 540 - 5.5 * 200 = -560.
  place.tabs[TAUGHT_CATEGORY].offsets[TAUGHT_LIST] = {
      static_cast<float>(Kelpmoor::SCREEN_WIDTH) / 2 - (TAUGHT_DISH + 0.5F) * DecoCell::SIZE.width, 0};
}

class ShopCell : public FoodDecoCell {
 public:
  bool init(FoodDecoShop* window, FoodDecoItemInfo* dish) {
    m_window = window;
    if (!FoodDecoCell::init(dish)) return false;
    drawStorage();
    return true;
  }

 protected:
  void onButtonClicked() override {
    // Compares the id, while the hand and the offset use the same number as a place in the list,
    // so the two have to agree.
    if (isTaught() && dish().id != TAUGHT_DISH) return TutorialSteps::tellToFinish();
    m_window->install(dish(), FoodDeco::FROM_SHOP);
  }

 private:
  engine::Weak<FoodDecoShop> m_window;
};

}  // namespace

FoodDecoShop::~FoodDecoShop() {
  engine::trace("yoskakelpmoor2: ~FoodDecoShop called.");
}

bool FoodDecoShop::init() {
  // Written over the player's last place before openAt is given it; afterwards it would come too
  // late.
  if (isTaught()) goToTaughtDish(ownRestaurant()->shown()->sideDishShopPlace);
  if (!openAt(&Shop::sideDishShopPlace, tr("사이드디쉬 상점", "Side dish Shop"))) return false;
  if (!isTaught()) showWay("hud/storage.png", [] { plate().storageClicked(); });
  return true;
}

std::vector<DecoEntry> FoodDecoShop::entriesOf(int category, int subCategory) {
  std::vector<DecoEntry> entries;
  for (const auto& dish : m_kelpmoor->shopInfoManager->foodDecos(category, subCategory))
    entries.emplace_back([this, dish] { return engine::create<ShopCell>(this, dish); });
  return entries;
}

bool FoodDecoShop::mayOpen(int) const {
  return !isTaught();
}

bool FoodDecoShop::mayOpenShelf(int) const {
  return !isTaught();
}

HandPlace FoodDecoShop::taught() {
  // Outside the lesson the hand has nowhere to point.
  return isTaught() ? HandPlace(m_list->cellInSight(TAUGHT_DISH), {140, 200}) : HandPlace();
}
