/*
 * Decides from the state of the game what to cook, serve and claim on the floor that is shown, and
 * carries it out with clicks and scripts. goOn() is one round: finished dishes leave the ovens
 * first, so that cook() finds free places, then takeout guests get their answer, and errands,
 * purchases and rewards follow at longer intervals. The helpers at the top weigh orders of guests,
 * bike and boat against the stock and the ovens. As a script can start the game again, many steps
 * ask for ownRestaurant() before they go on.
 */
#include "tests/pace/Restaurateur.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "Kelpmoor.h"
#include "achievement/AchievementManager.h"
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
#include "mission/MissionManager.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "treasure/Treasure.h"
#include "treasure/TreasureClearing.h"
#include "user/UserManager.h"

namespace {

Shop& floorShown() {
  return *ownRestaurant()->shown();
}

constexpr int PATIENCE = 900;  // seconds, of whoever has ordered something

// Portions of a dish that somebody has ordered: takeout guests and the bike's customer, who get a cooking at
// once, and the boat, for which there is a day.
int orderedForNow(const FoodInfo& dish) {
  int ordered = 0;
  const auto* bike = ownRestaurant()->shownFloor == 0 ? ownFloor()->thing<BikeOrder>() : nullptr;
  // Gold in the trip means that the bike is already on its way, so its dishes are no longer
  // wanted.
  if (bike && bike->upgradeLevel > 0 && bike->getTrip().gold == 0) ordered += bike->checkFood(&dish);
  for (const auto& guest : floorShown().thing<TakeoutGuests>()->guests())
    if (guest->stage() == ToGoGuestInfo::ARRIVED && guest->dish == &dish) ordered += guest->portions();
  return ordered;
}
int orderedForBoat(const FoodInfo& dish) {
  const auto* boat = ownRestaurant()->shownFloor == 0 ? ownFloor()->thing<BoatOrder>() : nullptr;
  return boat ? boat->checkFood(&dish) : 0;
}
// Portions of it in all ovens, done or not.
int underway(const FoodInfo& dish) {
  // Counted so that an order which is already being cooked isn't cooked twice, and its guest isn't
  // sent away.
  int portions = 0;
  for (const auto& oven : floorShown().ovenList)
    for (int place = 0; place < oven->cookingCount(); ++place)
      if (oven->getFoodInfo(place) == &dish) portions += oven->getCookingInfo(place)->quantity;
  return portions;
}

// One place of each oven is the guests', the others are for the boat.
bool hasPlaceForGuests(const OvenDeco& oven) {
  // True if all that cooks here is for the boat and a slot is still free. With three open slots,
  // two boat dishes leave the guests' place free, while a single other dish has taken it. An empty
  // oven qualifies.
  int forBoat = 0;
  for (int place = 0; place < oven.cookingCount(); ++place)
    forBoat += orderedForBoat(*oven.getFoodInfo(place)) > 0;
  return oven.cookingCount() == forBoat && oven.cookingCount() < oven.openSlots();
}

// The boat may leave before it is done.
bool isSlow(const OvenDeco& oven, const FoodInfo& dish) {
  constexpr int spare = 50;  // diamonds
  // A docked boat is reason enough to hurry. Otherwise the order has to exceed the stock plus a
  // full oven: if 100 are wanted, 20 are there and three slots yield 20 each, 80 fall short and
  // the boost is worth it.
  const bool isHere = ownFloor()->thing<BoatOrder>()->getState() == BoatOrder::DOCKED;
  return !oven.isBoosted() && dish.sec <= PATIENCE && player().diamond >= spare &&
         (isHere || orderedForBoat(dish) > dish.getFoodCnt() + oven.slotCount() * dish.getAddedQuantity());
}

}  // namespace

void Restaurateur::goOn(int cookingSeconds) {
  closeAll();
  if (!ownRestaurant()) return;
  serve();
  cook(cookingSeconds);
  answerGuests(cookingSeconds);
  can("press btnAnimalBalloon\nframes 5");
  cleanUp();
  // Errands come every third round, purchases every sixth and rewards every eighteenth. A round
  // that brings rewards thus brings all three, in this order.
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
  // A press may fail, so it is tried up to five times. A floor that doesn't exist ends the loop at
  // once.
  for (int i = 0; i < 5 && ownRestaurant() && ownFloor(floor) && ownRestaurant()->shownFloor != floor; ++i) {
    closeAll();
    can("press btnStair\nframes 20");
  }
}

// --- The kitchen ---

void Restaurateur::serve() {
  // The count is taken before dishes leave, which bounds the loop. It ends early at the first dish
  // that isn't done or finds no room, and that one stays in the oven.
  for (const auto& oven : floorShown().ovenList)
    for (int dishes = oven->cookingCount(); dishes > 0 && carryAway(*oven); --dishes) can("frames 3");
}

// The dish that is done first. What somebody has ordered goes where guests don't eat it.
bool Restaurateur::carryAway(OvenDeco& oven) {
  const CookingInfo* done = oven.getCookingInfo(0);
  if (!done || done->status != Cooking::DONE) return false;
  Shop& floor = floorShown();
  const FoodInfo& dish = *oven.getFoodInfo(0);
  const bool isStored =
      m_kelpmoor->foodStorageManager->checkSlot(&dish, done->quantity, ownRestaurant()->shownFloor);
  // A table must be empty or hold the same dish, with room for the whole quantity: one for 100
  // that holds 60 takes 40 more, but not 50.
  const auto table = std::ranges::find_if(floor.foodTableList, [&](const auto& one) {
    const bool isSame = one->food && one->food->category == dish.category && one->food->id == dish.id;
    return (!one->food || isSame) &&
           one->getCapacity() - (isSame ? one->food->quantity : 0) >= done->quantity;
  });
  const bool hasTable = table != floor.foodTableList.end();
  const bool isOrdered = orderedForNow(dish) + orderedForBoat(dish) > dish.getFoodCnt();
  // The storage is for ordered dishes and for those without a table. An ordered dish that the
  // storage can't take still goes to a table.
  if (isStored && (!hasTable || isOrdered)) {
    floor.foodStorage->addFood(&oven);
  } else if (hasTable) {
    (*table)->addFood(&oven);
  }
  return isStored || hasTable;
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

// What the boat still needs from it.
FoodInfo* Restaurateur::dishForBoat(const OvenDeco& oven, int longest) {
  // Keeps one slot back as long as the guests have none in use. With three open slots, the boat
  // gets two; once a dish for guests is cooking, it may fill the rest.
  const int places = oven.openSlots() - (hasPlaceForGuests(oven) ? 1 : 0);
  if (oven.cookingCount() >= places) return nullptr;
  for (FoodInfo* dish : recipesFor(oven))
    if (dish->sec <= longest && orderedForBoat(*dish) > dish->getFoodCnt() + underway(*dish)) return dish;
  return nullptr;
}

void Restaurateur::cook(int seconds) {
  const Shop* floor = &floorShown();
  int largestTable = 0;
  int stock = 0;
  for (const auto& table : floor->foodTableList) {
    largestTable = std::max(largestTable, table->getCapacity());
    stock += table->food ? table->food->quantity : 0;
  }
  // Each guest eats a portion in two minutes: 40 guests eat 200 in 600 seconds. A dish of 300
  // portions is then valued at 200, so that sheer size doesn't win.
  const int eaten = floor->getGuestCnt() * seconds / 120;
  const auto worth = [eaten](const FoodInfo* dish) {
    return dish->getPrice() * std::min(dish->getAddedQuantity(), eaten);
  };
  // Ordered dishes may take up to PATIENCE even in a short round, where others have to be done
  // within the given seconds.
  const int longest = std::max(seconds, PATIENCE);
  struct Plan {
    engine::Ref<OvenDeco> oven;
    FoodInfo* dish;
    bool isOrdered;
    bool isForBoat = false;
  };
  std::vector<Plan> plans;
  for (const auto& oven : floor->ovenList) {
    // An oven can get two plans in a round, one for the boat and one for the guests.
    if (FoodInfo* dish = dishForBoat(*oven, longest)) plans.push_back({oven, dish, true, true});
    if (!hasPlaceForGuests(*oven)) continue;
    Plan plan{oven, nullptr, false};
    for (FoodInfo* dish : recipesFor(*oven)) {
      if (dish->getAddedQuantity() > largestTable) continue;
      // The first dish that somebody waits for ends the search, whatever others are worth.
      if (dish->sec <= longest && orderedForNow(*dish) > dish->getFoodCnt()) {
        plan = {oven, dish, true};
        break;
      }
      if (dish->sec <= seconds && (!plan.dish || worth(dish) > worth(plan.dish))) plan.dish = dish;
    }
    if (plan.dish) plans.push_back(plan);
  }
  // Orders come first, then the higher worth, so that scarce gold goes to them. Equal plans keep
  // the order of the ovens.
  std::ranges::stable_sort(plans, std::greater(),
                           [&](const Plan& plan) { return std::pair(plan.isOrdered, worth(plan.dish)); });
  for (const Plan& plan : plans) {
    // What nobody eats today is gold that lies around.
    const bool isTooMuch = !plan.isOrdered && stock > 5 * eaten + 150;
    // Gold and stock are compared anew for each plan, as every dish changes them. One that is too
    // dear is passed over, and a cheaper one further down may still be cooked. With 200 eaten,
    // cooking without an order stops above 1150 portions.
    if (isTooMuch || plan.dish->getTotalCost() > player().gold) continue;
    stock += plan.dish->getAddedQuantity();
    CookBook::open(plan.oven);
    if (auto* book = openedPopup<CookBook>()) {
      book->foodSelected(plan.dish);
      // Upstairs it takes ingredients.
      if (ownRestaurant()->shownFloor == 1) can("frames 3\npress btnBuyAll\nframes 10");
      if (plan.isForBoat && isSlow(*plan.oven, *plan.dish))
        can("frames 2\npress btnBoost\nframes 3\npress btnDiamond\nframes 3\npress btnConfirm\nframes 5");
      can("frames 2\npress btnCook\nframes 3");
      closeAll();
    }
    // The remaining plans hold ovens of the floor they were made for, so they are worthless if
    // that has been replaced.
    if (!ownRestaurant() || &floorShown() != floor) return;
  }
}

// Who takes food home waits until it is there. Before a long pause, whose dish nobody cooks is sent away:
// another one comes who may want something else.
void Restaurateur::answerGuests(int seconds) {
  constexpr int visit = 60;
  // A copy, because answering a guest may change the list that is walked through.
  const auto guests = floorShown().thing<TakeoutGuests>()->guests();
  for (const auto& guest : guests) {
    if (guest->stage() != ToGoGuestInfo::ARRIVED) continue;
    const bool isThere = guest->dish->getFoodCnt() >= guest->portions();
    // In a round of 60 seconds, a guest whose dish is missing just waits. Before a pause of hours
    // he is declined, unless his dish is in an oven.
    if (!isThere && (seconds <= visit || underway(*guest->dish) > 0)) continue;
    guest->characterClicked();
    can(isThere ? "frames 5\npress btnConfirm\nframes 5" : "frames 5\npress btnDecline\nframes 5");
    closeAll();
    if (!ownRestaurant()) return;
  }
}

void Restaurateur::cleanUp() {
  if (!ownRestaurant() || floorShown().treasureList.empty()) return;
  constexpr engine::Vec2 place{500, 300};
  // Clears one treasure per round; the others wait for the next.
  TreasureClearing::clear(floorShown().treasureList[0], &floorShown(), place);
  can("frames 20");
}

// --- Grades and rewards ---

void Restaurateur::takeGradeTest() {
  closeAll();
  // If the test can't be started, there is no result to wait for.
  if (!can("press btnGrade\nframes 10\npress btnStart\nwait labelCurrent")) return closeAll();
  can("frames 3595\nwait labelGradeResult\nframes 5\npress btnConfirm\nframes 5");
  closeAll();
}

void Restaurateur::claimRewards() {
  if (can("press btnNews\nframes 10\npress btnMailbox\nframes 10"))
    for (int i = 0; i < 5 && can("press btnGet\nframes 100"); ++i) can("press btnConfirm\nframes 10");
  closeAll();
  if (m_kelpmoor->missionManager->getCompleteCnt() > 0 && can("press btnMission\nframes 10")) claimList();
  closeAll();
  for (const int floor : {0, 1}) {
    // Floors without a finished achievement are skipped. For floor 1 the list has to be switched
    // with btn2nd first.
    if (m_kelpmoor->achievementManager->checkCompletedFloor(floor) == 0) continue;
    if (can("press btnAchievement\nframes 10") && (floor == 0 || can("press btn2nd\nframes 5"))) claimList();
    closeAll();
  }
  if (can("press btnQuest\nframes 10")) can("press btnClaim\nframes 60");
  closeAll();
}

// From where the list stands to its end.
void Restaurateur::claimList() {
  constexpr int most = 20;
  for (int parts = 0; parts < most; ++parts) {
    // Claims until no button can be pressed, then drags the list on. The end isn't detected:
    // further drags there merely find nothing to claim, and the limit ends the loop.
    for (int i = 0; i < most && can("press btnClaim\nframes 20"); ++i) continue;
    can("drag 500 150 500 500\nframes 10");
  }
}
