#include "tests/play/Restaurateur.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "Kelpmoor.h"
#include "bikeOrder/BikeOrder.h"
#include "boatOrder/BoatOrder.h"
#include "character/guest/TakeoutGuests.h"
#include "character/guest/ToGoGuestInfo.h"
#include "cookbook/CookBook.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "foodStorage/FoodStorageManager.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "treasure/Treasure.h"
#include "treasure/TreasureClearing.h"
#include "user/UserManager.h"

namespace {

UserInfo& player() {
  return *m_kelpmoor->userManager->userInfo;
}
Shop& floorShown() {
  return *ownRestaurant()->shown();
}

// Portions of a dish that somebody has ordered and that aren't there yet.
int missing(const FoodInfo& dish) {
  int ordered = 0;
  if (ownRestaurant()->shownFloor == 0) {
    const auto* bike = ownFloor()->thing<BikeOrder>();
    if (bike && bike->upgradeLevel > 0 && bike->getTrip().gold == 0) ordered += bike->checkFood(&dish);
    const auto* boat = ownFloor()->thing<BoatOrder>();
    if (boat && boat->upgradeLevel > 0) ordered += boat->checkFood(&dish);
  }
  const auto* takeout = floorShown().thing<TakeoutGuests>();
  for (const auto& guest : takeout->guests())
    if (guest->stage() == ToGoGuestInfo::ARRIVED && guest->dish == &dish) ordered += guest->portions();
  return ordered - dish.getFoodCnt();
}

}  // namespace

void Restaurateur::goOn(int cookingSeconds) {
  closeAll();
  if (!ownRestaurant()) return;
  serve();
  cook(cookingSeconds);
  answerGuests();
  can("press btnAnimalBalloon\nframes 5");
  cleanUp();
  if (m_rounds % 3 == 0 && ownRestaurant()) m_errands.deliver();
  if (m_rounds % 6 == 0 && ownRestaurant()) m_shopper.spend();
  if (m_rounds % 18 == 0 && ownRestaurant()) claimRewards();
  ++m_rounds;
  can("frames 180");
}

void Restaurateur::beginDay() {
  if (ownRestaurant()) m_errands.visitFriends();
  if (ownRestaurant()) m_errands.visitClub();
}

void Restaurateur::goTo(int floor) {
  for (int i = 0; i < 5 && ownRestaurant() && ownFloor(floor) && ownRestaurant()->shownFloor != floor; ++i) {
    closeAll();
    can("press btnStair\nframes 20");
  }
}

// --- The kitchen ---

void Restaurateur::serve() {
  Shop& floor = floorShown();
  for (const auto& oven : floor.ovenList) {
    const CookingInfo* done = oven->getCookingInfo(0);
    if (!done || done->status != Cooking::DONE) continue;
    const FoodInfo& dish = *oven->getFoodInfo(0);
    const auto table = std::ranges::find_if(floor.foodTableList, [&](const auto& one) {
      const bool isSame = one->food && one->food->category == dish.category && one->food->id == dish.id;
      return (!one->food || isSame) &&
             one->getCapacity() - (isSame ? one->food->quantity : 0) >= done->quantity;
    });
    if (table != floor.foodTableList.end()) {
      (*table)->addFood(oven);
    } else if (m_kelpmoor->foodStorageManager->checkSlot(&dish, done->quantity,
                                                         ownRestaurant()->shownFloor)) {
      floor.foodStorage->addFood(oven);
    }
    can("frames 3");
  }
}

// What its chef can cook, and what every oven can of the seasons' recipes.
std::vector<FoodInfo*> Restaurateur::recipesFor(const OvenDeco& oven) {
  const CookBookInfoManager& books = *ownRestaurant()->recipes;
  const int floor = ownRestaurant()->shownFloor;
  std::vector<FoodInfo*> all;
  for (const auto& recipe : books.getCookBookInfo(oven.itemId, floor)->recipes)
    if (recipe->isOpen()) all.push_back(recipe);
  for (int i = 0; floor == 0 && i < player().getHalloweenRecipeCnt(); ++i) {
    int category = 0;
    int place = 0;
    player().getHalloweenFood(i, category, place);
    if (FoodInfo* dish = books.getFoodInfo(category, place, floor)) all.push_back(dish);
  }
  return all;
}

void Restaurateur::cook(int seconds) {
  constexpr int patience = 900;  // of whoever has ordered something
  const Shop* floor = &floorShown();
  int largestTable = 0;
  int stock = 0;
  for (const auto& table : floor->foodTableList) {
    largestTable = std::max(largestTable, table->getCapacity());
    stock += table->food ? table->food->quantity : 0;
  }
  const int eaten = floor->getGuestCnt() * seconds / 120;
  const auto worth = [eaten](const FoodInfo* dish) {
    return dish->getPrice() * std::min(dish->getAddedQuantity(), eaten);
  };
  struct Plan {
    engine::Ref<OvenDeco> oven;
    FoodInfo* dish;
    bool isOrdered;
  };
  std::vector<Plan> plans;
  for (const auto& oven : floor->ovenList) {
    if (oven->cookingCount() > 0) continue;
    Plan plan{oven, nullptr, false};
    for (FoodInfo* dish : recipesFor(*oven)) {
      if (dish->getAddedQuantity() > largestTable) continue;
      if (dish->sec <= std::max(seconds, patience) && missing(*dish) > 0) {
        plan = {oven, dish, true};
        break;
      }
      if (dish->sec <= seconds && (!plan.dish || worth(dish) > worth(plan.dish))) plan.dish = dish;
    }
    if (plan.dish) plans.push_back(plan);
  }
  std::ranges::stable_sort(plans, std::greater(),
                           [&](const Plan& plan) { return std::pair(plan.isOrdered, worth(plan.dish)); });
  for (const Plan& plan : plans) {
    // What nobody eats today is gold that lies around.
    const bool isTooMuch = !plan.isOrdered && stock > 5 * eaten + 150;
    if (isTooMuch || plan.dish->getTotalCost() > player().gold) continue;
    stock += plan.dish->getAddedQuantity();
    CookBook::open(plan.oven);
    if (auto* book = openedPopup<CookBook>()) {
      book->foodSelected(plan.dish);
      // Upstairs it takes ingredients.
      if (ownRestaurant()->shownFloor == 1) can("frames 3\npress btnBuyAll\nframes 10");
      can("frames 2\npress btnCook\nframes 3");
      closeAll();
    }
    if (!ownRestaurant() || &floorShown() != floor) return;
  }
}

// Who takes food home waits until it is there.
void Restaurateur::answerGuests() {
  const auto guests = floorShown().thing<TakeoutGuests>()->guests();
  for (const auto& guest : guests) {
    if (guest->stage() != ToGoGuestInfo::ARRIVED || guest->dish->getFoodCnt() < guest->portions()) continue;
    guest->characterClicked();
    can("frames 5\npress btnConfirm\nframes 5");
    closeAll();
    if (!ownRestaurant()) return;
  }
}

void Restaurateur::cleanUp() {
  if (!ownRestaurant() || floorShown().treasureList.empty()) return;
  constexpr engine::Vec2 place{500, 300};
  TreasureClearing::clear(floorShown().treasureList[0], &floorShown(), place);
  can("frames 20");
}

// --- Grades and rewards ---

void Restaurateur::takeGradeTest() {
  closeAll();
  if (!can("press btnGrade\nframes 10\npress btnStart\nwait labelCurrent")) return closeAll();
  can("frames 3595\nwait labelGradeResult\nframes 5\npress btnConfirm\nframes 5");
  closeAll();
}

void Restaurateur::claimRewards() {
  if (can("press btnNews\nframes 10\npress btnMailbox\nframes 10"))
    for (int i = 0; i < 5 && can("press btnGet\nframes 100"); ++i) can("press btnConfirm\nframes 10");
  closeAll();
  for (const char* screen : {"btnMission", "btnAchievement", "btnQuest"}) {
    if (!can(std::string("press ") + screen + "\nframes 10")) continue;
    for (int i = 0; i < 10 && can("press btnClaim\nframes 60"); ++i) continue;
    closeAll();
  }
}
