#include "deco/OvenDeco.h"

#include "Kelpmoor.h"
#include "challenge/SkinPopup.h"
#include "cookbook/CookBook.h"
#include "cookbook/CookingInfoPopup.h"
#include "cookbook/FoodMove.h"
#include "engine/Host.h"
#include "engine/input/Input.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tutorial/TutorialManager.h"

void OvenDeco::Init() {
  chef = engine::make<ChefInfo>();
  chef->floor = floor;
  chef->oven = this;
}

// --- On the grid ---

void OvenDeco::drawItem(Shop* shop) {
  chef->shop = shop;
  ItemInfo::drawItem(shop);
}

void OvenDeco::resetPosition() {
  ItemInfo::resetPosition();
  chef->setStatus(workStatus());
}

void OvenDeco::setItemOpacity(int opacity) {
  ItemInfo::setItemOpacity(opacity);
  chef->setOpacity(static_cast<std::uint8_t>(opacity));
}

// --- The player ---

// Its balloon stands for the food; the oven itself only on the second floor, which has no skins.
void OvenDeco::itemClicked() {
  if (!getShop()->restaurant->isOwn) {
    chef->characterClicked();
  } else if (floor == 1) {
    openFood();
  } else {
    openPopup<SkinPopup>(this, engine::Callback<>(this, &OvenDeco::openFood));
  }
}

// Between two lessons of the tutorial a chef takes no orders: the next one begins with what is there then.
bool OvenDeco::awaitsLesson() const {
  return floor == 0 &&
         m_kelpmoor->tutorialManager->refuses(rules::COOK_FIRST_DISH, rules::LAST_TUTORIAL_STEP);
}

void OvenDeco::openFood() {
  if (awaitsLesson()) return;
  if (cookings.empty()) {
    CookBook::open(this);
  } else {
    openPopup<CookingInfoPopup>(this);
  }
}

void OvenDeco::balloon01Clicked(engine::Object*, engine::ButtonEvent) {
  if (!getShop()->restaurant->isBusy()) openFood();
}

// A dish that is ready can be dragged out of its balloon, but not by a pinch.
void OvenDeco::balloon02Clicked(engine::Object*, engine::ButtonEvent event) {
  const CookingInfo* first = getCookingInfo(0);
  if (!first || getShop()->restaurant->isBusy()) return;
  if (event == engine::ButtonEvent::DragOut && engine::host().input().hasFreeFinger()) return;
  if (event == engine::ButtonEvent::DragOut && first->status == CookingInfo::DONE) {
    if (!awaitsLesson()) getShop()->restaurant->enter<FoodMove>(this, true);
  } else if (event == engine::ButtonEvent::DragOut || event == engine::ButtonEvent::ReleaseInside) {
    openFood();
  }
}
