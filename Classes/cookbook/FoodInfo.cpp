/*
 * Works out what a recipe costs, yields and sells for, whether it can be cooked, and takes
 * portions of it from tables and storage. Dishes on tables are separate objects, so stock is found
 * by comparing category and id, and what a copy lacks is looked up in the recipe itself.
 * getBonus() feeds getAddedQuantity(), which together with getTotalDiscount() gives
 * getTotalCost(). fetchFood() relies on getFoodCnt() counting the same stock that it then draws
 * from.
 */
#include "cookbook/FoodInfo.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "challenge/ChallengeManager.h"
#include "character/pet/PetInfo.h"
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/CookingCompletion.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "event/EventManager2.h"
#include "foodStorage/FoodStorageManager.h"
#include "rules/Cooking.h"
#include "rules/Pets.h"
#include "rules/Prices.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "user/UserInfo.h"

namespace {

// How many levels of the floor's recipes are done within that time.
int levelsWithin(int floor, int sec) {
  // Stops at the first row that is missing or takes longer. With rows of 60, 120 and 300 seconds,
  // 120 seconds give 2 and 119 give 1.
  int level = 0;
  for (; level < rules::RECIPE_LEVELS; ++level) {
    const FoodUpgradeInfo* row = m_kelpmoor->shopInfoManager->getFoodUpgradeInfo(floor, level);
    if (!row || row->sec > sec) break;
  }
  return level;
}

// The floor on which the recipe is cooked and sold.
Shop* floorOf(const FoodInfo& recipe) {
  const Restaurant* restaurant = recipe.restaurant();
  return restaurant ? restaurant->floor(recipe.floor) : nullptr;
}

// Where the recipe stands on a floor's tables.
std::vector<FoodInfo*> dishesOn(const Shop& shop, const FoodInfo& recipe) {
  std::vector<FoodInfo*> dishes;
  for (const auto& table : shop.foodTableList) {
    FoodInfo* dish = table->food;
    if (dish && dish->category == recipe.category && dish->id == recipe.id) dishes.push_back(dish);
  }
  return dishes;
}

// Takes up to `n` portions from one table after the other; answers how many.
int takeFromTables(const Shop& shop, const FoodInfo& recipe, int n) {
  int taken = 0;
  for (FoodInfo* dish : dishesOn(shop, recipe)) {
    // For 10 portions and tables with 4 and 8 free, the first gives 4 and the second 6; later ones
    // give 0. The lower bound keeps a negative `n` from adding portions.
    const int portions = std::max(0, std::min(dish->getFreeQuantity(), n - taken));
    dish->minusFood(portions);
    taken += portions;
  }
  return taken;
}

}  // namespace

// --- What it is ---

int FoodInfo::getEventFoodType() const {
  return isSeasonal() ? category - FIRST_SEASONAL_CATEGORY : -1;
}

bool FoodInfo::checkIngredient(int shelf, int ingredientId) const {
  return std::ranges::any_of(ingredients,
                             [&](const auto& one) { return one.shelf == shelf && one.id == ingredientId; });
}

FoodInfo* FoodInfo::clone() const {
  auto* dish = engine::make<FoodInfo>();
  // Assigning through the base copies the shared values alone, so the new dish has nothing
  // reserved and no table.
  static_cast<DishValues&>(*dish) = *this;
  return dish;
}

const Restaurant* FoodInfo::restaurant() const {
  return books ? books->restaurant.get() : nullptr;
}

const FoodInfo& FoodInfo::recipe() const {
  const FoodInfo* found = books ? books->getFoodInfoById(category, id, floor) : nullptr;
  // Without books or an entry in them the dish stands in for its recipe, so callers needn't test
  // for null.
  return found ? *found : *this;
}

// --- What the player has made of it ---

int FoodInfo::getFoodLevel() const {
  return foodLevel > 0 ? foodLevel : levelsWithin(floor, sec);
}

int FoodInfo::getPrevFoodLevel() const {
  // One second less leaves out a level whose time is exactly `sec`. With rows of 60 and 120
  // seconds, a recipe of 120 has level 2 and previous level 1, while one of 100 has 1 for both.
  return foodLevel > 0 ? foodLevel - 1 : levelsWithin(floor, sec - 1);
}

OvenDeco* FoodInfo::oven() const {
  const Shop* shop = floorOf(*this);
  return shop ? ShopInfoManager::getOvenDeco(shop, category) : nullptr;
}

bool FoodInfo::isOpen() const {
  if (!restaurant()) return false;
  if (isSeasonal()) {
    const EventFoodInfo* set = restaurant()->owner->getEventFoodInfoByCategory(category);
    // The id is checked against the list before it is used as an index.
    return set && id >= 0 && id < static_cast<int>(set->recipeBuy.size()) && set->recipeBuy[id] == 1;
  }
  const OvenDeco* cookedIn = oven();
  return cookedIn && !getLocks(*cookedIn->chef);
}

RecipeLocks FoodInfo::getLocks(const ChefInfo& chef) const {
  // Pieces and the master's rule count on floor 0 alone. When they do, restaurant() and books are
  // used without a test, so both must be there; isOpen() makes sure of the restaurant first.
  const bool isKitchen = floor == 0;
  const rules::RecipeNeeds needs{level, isKitchen ? coupon : 0, isKitchen && id == MASTER_RECIPE_ID};
  return rules::locksOf(needs, {.trainings = chef.getUpgradeLevel(),
                                .pieces = needs.pieces > 0 ? restaurant()->owner->getCouponCnt(category) : 0,
                                .stars = needs.isMasterRecipe ? books->getMasterStars(chef.getId()) : 0});
}

// --- Costs, portions, prices ---

int FoodInfo::getBonus() const {
  return floor == 0 ? rules::portionsOfCat(PetInfo::levelOn(floorOf(*this), rules::CAT)) : 0;
}

int FoodInfo::getAddedQuantity() const {
  return rules::portionsOf(quantity, getBonus());
}

int FoodInfo::getTotalDiscount() const {
  constexpr int masterDiscount = 10;
  const EventManager2& events = *m_kelpmoor->eventManager2;
  int percent = grade == MASTER_GRADE ? masterDiscount : 0;
  // Other floors have a sale of their own and end here, without the book's sale, the kitchen's
  // sale or the challenge. The percentages are added up, not applied in turn: 10 for a master's
  // dish and 20 from a sale make 30.
  if (floor != 0) return percent + events.getBonus(EVENT_CAFE_COOKING_SALE);
  if (const EventInfo2* sale = events.getEventInfo(EVENT_COOK_BOOK_SALE, category))
    percent += sale->discountRatio;
  return percent + events.getBonus(EVENT_COOKING_SALE) + m_kelpmoor->challengeManager->getCooking();
}

int FoodInfo::getTotalCost() const {
  // The portions passed on include the pet's bonus, unlike those in getOrgCost().
  return static_cast<int>(rules::costOfCooking(cost, getAddedQuantity(), getTotalDiscount()));
}

int FoodInfo::getPrice() const {
  int sum = price;
  // Read from the recipe, as a copy on a table has no side dishes. A price of 50 with two that add
  // 5 each makes 60.
  for (const auto& sideDish : recipe().sideDishes) sum += sideDish->getPlusGold();
  return sum;
}

// --- Taking portions ---

int FoodInfo::getFoodCnt() const {
  const Shop* shop = floorOf(*this);
  if (!shop) return 0;
  int portions = m_kelpmoor->foodStorageManager->getQuantity(category, id, floor);
  for (const FoodInfo* dish : dishesOn(*shop, *this)) portions += dish->getFreeQuantity();
  return portions;
}

bool FoodInfo::fetchFood(int n, bool& outOfStorage) const {
  outOfStorage = false;
  Shop* shop = floorOf(*this);
  // Counting before anything is taken is what makes it all or nothing.
  if (!shop || getFoodCnt() < n) return false;
  // Small rests go first, so that tables become free.
  shop->sortFoodTableList();
  // If 10 are wanted and the tables give 7, the other 3 come from the storage and `outOfStorage`
  // becomes true.
  const int missing = n - takeFromTables(*shop, *this, n);
  if (missing <= 0) return true;
  m_kelpmoor->foodStorageManager->minusFoodStorage(category, id, missing, floor);
  outOfStorage = true;
  if (FloorAcc* storage = shop->foodStorage) storage->setStorageBalloon();
  return true;
}

int FoodInfo::fetchFood2(int n) const {
  const Shop* shop = restaurant() ? restaurant()->shown() : nullptr;
  return shop ? takeFromTables(*shop, *this, n) : 0;
}

// --- A cooking is done ---

void FoodInfo::addCookingCnt(CookingInfo* cooking, const std::string& chefName, int cash, int potion) {
  engine::make<CookingCompletion>(this, cooking)->send(chefName, cash, potion);
}
