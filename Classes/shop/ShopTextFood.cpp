/*
 * Turns saved texts about dishes, recipes and cookings into objects, and writes the dishes on the
 * food tables back to text. The readers share one rule: an empty text is a success with nothing to
 * do, while any other text that can't be read answers false. A record whose dish, table or oven
 * isn't found is skipped and the rest still counts. The furniture has to be in place before dishes
 * and cookings are read, because they are attached to the tables, the ovens, the stand or the
 * truck that they find.
 */
#include <algorithm>

#include "Kelpmoor.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "deco/SocialOvenDeco.h"
#include "foodTruck/FoodTruck.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "shop/StateText.h"
#include "social/FriendManager.h"
#include "user/UserManager.h"

namespace {

// foodInfoToObj and foodInfoToXml2 share these names, so a change here affects reading and writing
// alike.
constexpr StateName DISHES{"foodInfo", "fi"};
constexpr StateName DISH{"food", "o"};
constexpr StateName DISH_BOOK{"chefId", "c"};
constexpr StateName DISH_ID{"foodId", "i"};
constexpr StateName DISH_TABLE{"ftId", "f"};
constexpr StateName DISH_PORTIONS{"quantity", "q"};

constexpr int COOKING = 1;
constexpr int READY = 3;

// What a chef does while it has a cooking of that status.
int workAt(int cookingStatus) {
  // Every status but 1 counts as ready: 0 and 2 also give 3.
  return cookingStatus == COOKING ? COOKING : READY;
}

// What the restaurant's stand or truck can cook.
template <class Book>
const Book& bookOf(const Shop& shop, engine::Ref<Book> UserManager::*own,
                   engine::Ref<Book> FriendManager::*visited) {
  // The pointers to members let one function serve the stand and the truck. The result is a
  // reference into a manager, so it mustn't outlive the book that the manager holds.
  return shop.restaurant->isOwn ? *(m_kelpmoor->userManager->*own) : *(m_kelpmoor->friendManager->*visited);
}

// What the player has made of a recipe.
struct Progress {
  // Points to the recipe in the restaurant's book, which is changed through it later.
  FoodInfo* recipe;
  int level;
  int cookingCnt;
  std::vector<engine::Ref<FoodDecoItemInfo>> sideDishes;
};

// Adds what lies on a plate; side dishes that the catalogue doesn't know are left out. One that can't be read
// stays empty: the server keeps its text until the player decorates it anew.
void readPlate(const std::string& text, const ShopInfoManager& catalogue, Progress& progress) {
  constexpr float smallest = 0.5F;
  constexpr float largest = 2;
  const StateText plate(text, {"foodDecoInfo", "f"});
  for (const StateElement& placed : plate.root().children({"foodItem", "o"})) {
    // A missing number becomes -1, so that it isn't mistaken for an entry numbered 0.
    const FoodDecoItemInfo* entry = catalogue.getFoodDecoInfoById(
        placed.number({"ca", "a"}, -1), placed.number({"sub", "b"}, -1), placed.number({"id", "i"}, -1));
    if (!entry) continue;
    // A copy, because place, scale and rotation belong to this plate and the catalogue's entry
    // serves all of them.
    const engine::Ref<FoodDecoItemInfo> sideDish = entry->clone();
    sideDish->x = placed.number({"x", "x"});
    sideDish->y = placed.number({"y", "y"});
    sideDish->flipped = placed.number({"flip", "f"}) != 0;
    // A ratio of 0.2 becomes 0.5, and one of 3 becomes 2.
    sideDish->scale = std::clamp(static_cast<float>(placed.decimal({"ratio", "r"})), smallest, largest);
    sideDish->rotation = wholeNumber(placed.decimal({"rot", "t"}));
    progress.sideDishes.push_back(sideDish);
  }
}

// How often the player has cooked each dish of the stand or the truck.
template <class Book>
bool readCookingCounts(const std::string& text, StateName root, StateName record, const Book& book) {
  const StateText counts(text, root);
  if (!counts.isReadable()) return counts.isEmpty();
  for (const StateElement& one : counts.root().children(record)) {
    auto* food = book.getFoodInfo(one.numberOf("foodId", -1));
    if (!food) continue;
    food->cookingCnt = one.numberOf("cookingCnt");
    // Comes after the new count, so that the grade is set with that count in place.
    food->setGrade();
  }
  return true;
}

// A dish of the stand or the truck.
engine::Ref<StallDish> readDish(const StateElement& record) {
  // The quantity isn't filled in here: the stand takes it from the recipe, the truck from the
  // record.
  engine::Ref<StallDish> cooking = engine::make<StallDish>();
  cooking->slotId = record.numberOf("slotId");
  cooking->foodId = record.numberOf("foodId", -1);
  cooking->cost = record.numberOf("price");
  cooking->status = record.numberOf("status");
  cooking->touch = record.numberOf("touch");
  cooking->endTime = record.timeOf("endTime");
  cooking->creDate = record.timeOf("creDate");
  return cooking;
}

// Puts a dish on the restaurant's stand.
void cookOnStand(const StateElement& record, const Shop& shop) {
  const auto& book =
      bookOf(shop, &UserManager::socialCookBookInfoManager, &FriendManager::socialCookBookInfoManager);
  const auto cooking = readDish(record);
  const SocialFoodInfo* recipe = book.getFoodInfo(cooking->foodId);
  // Without a recipe there is no quantity to take, so the dish is left out.
  if (!recipe) return;
  cooking->quantity = recipe->quantity;
  shop.socialOven->addCooking(cooking);
}

}  // namespace

// --- Dishes on food tables ---

bool ShopInfoManager::foodInfoToObj(Shop* shop, const std::string& text, int floor) const {
  const StateText dishes(text, DISHES);
  if (!dishes.isReadable()) return dishes.isEmpty();
  for (const StateElement& record : dishes.root().children(DISH)) {
    const FoodInfo* recipe =
        shop->restaurant->recipes->getFoodInfoById(record.number(DISH_BOOK), record.number(DISH_ID), floor);
    const auto table = std::ranges::find(shop->foodTableList, record.number(DISH_TABLE),
                                         [](const auto& one) { return one->foodTableId; });
    if (!recipe || table == shop->foodTableList.end()) continue;
    // The copy gets its own portions, and the recipe in the book keeps its own. Dish and table
    // point to each other, so both links have to be set together. If two records name the same
    // table, the later dish stays on it.
    FoodInfo* dish = recipe->clone();
    dish->quantity = record.number(DISH_PORTIONS);
    dish->table = table->get();
    (*table)->food = dish;
  }
  return true;
}

std::string ShopInfoManager::foodInfoToXml2(const Shop* shop) const {
  if (!shop) return {};
  const StateLine dishes(DISHES, 0);
  std::string text = dishes.opening();
  for (const auto& table : shop->foodTableList) {
    const FoodInfo* dish = table->food;
    // An empty plate isn't written, so its table comes back without a dish.
    if (!dish || dish->quantity < 1) continue;
    text += StateLine(DISH, 1)
                .add(DISH_BOOK, dish->category)
                .add(DISH_ID, dish->id)
                .add(DISH_PORTIONS, dish->quantity)
                .add(DISH_TABLE, table->foodTableId)
                .whole();
  }
  return text + dishes.closing();
}

// --- Recipes ---

bool ShopInfoManager::foodBaseInfoToObj(Shop* shop, const std::string& text, int floor) const {
  const StateText recipes(text, "foodInfo");
  if (!recipes.isReadable()) return recipes.isEmpty();

  // The records are all collected before the first recipe changes. If a dish is listed twice, the
  // later record wins, side dishes included.
  std::vector<Progress> read;
  for (const StateElement& record : recipes.root().children("food")) {
    FoodInfo* recipe = shop->restaurant->recipes->getFoodInfoById(record.numberOf("chefId"),
                                                                  record.numberOf("foodId", -1), floor);
    if (!recipe) continue;
    read.push_back({recipe, record.numberOf("foodLevel"), record.numberOf("cookingCnt"), {}});
    const std::string today = record.textOf("foodDecoInfo2");
    // The second text takes precedence, and the first is used only when that one is empty.
    readPlate(today.empty() ? record.textOf("foodDecoInfo") : today, *this, read.back());
  }

  for (Progress& progress : read) {
    FoodInfo& recipe = *progress.recipe;
    recipe.foodLevel = progress.level;
    // Levels count from 1 and the upgrade entries from 0, so level 5 asks for entry 4. Without an
    // entry the recipe keeps the time and quantity it had.
    if (const FoodUpgradeInfo* level = getFoodUpgradeInfo(floor, progress.level - 1)) {
      recipe.sec = level->sec;
      recipe.quantity = level->quantity;
    }
    recipe.cookingCnt = progress.cookingCnt;
    recipe.setGrade();
    // Replaces the old side dishes, so reading again doesn't pile them up.
    recipe.sideDishes = std::move(progress.sideDishes);
  }
  return true;
}

bool ShopInfoManager::socialFoodInfoToObj(const std::string& text) const {
  // The counts go to the player's own book, whichever restaurant is showing.
  return readCookingCounts(text, "socialFoodInfo", "socialFood",
                           *m_kelpmoor->userManager->socialCookBookInfoManager);
}

bool ShopInfoManager::truckFoodInfoToObj(const std::string& text) const {
  return readCookingCounts(text, "truckFoodInfo", "truckFood",
                           *m_kelpmoor->userManager->truckCookBookInfoManager);
}

// --- Cookings ---

bool ShopInfoManager::cookingInfoToObj(Shop* shop, const std::string& text, int floor) const {
  const StateText cookings(text, "cookingInfo");
  if (!cookings.isReadable()) return cookings.isEmpty();
  for (const StateElement& record : cookings.root().children("cooking")) {
    OvenDeco* oven = getOvenDeco(shop, record.numberOf("chefId", -1));
    const int book = record.numberOf("foodCategory");
    const int id = record.numberOf("foodId", -1);
    const FoodInfo* recipe = shop->restaurant->recipes->getFoodInfoById(book, id, floor);
    if (!oven || !recipe) continue;
    const engine::Ref<CookingInfo> cooking = engine::make<CookingInfo>();
    // What is kept as the chef's number is the item id of the oven that was found.
    cooking->chefId = oven->itemId;
    cooking->slotId = record.numberOf("slotId", -1);
    cooking->category = book;
    cooking->foodId = id;
    cooking->cost = record.numberOf("price");
    cooking->quantity = record.numberOf("qty");
    // A quantity of 0 means that the record gives none, and the recipe supplies it.
    if (cooking->quantity == 0) cooking->quantity = recipe->getAddedQuantity();
    cooking->sec = record.numberOf("sec");
    cooking->status = record.numberOf("status");
    cooking->endTime = record.timeOf("endTime");
    cooking->creDate = record.timeOf("creDate");
    // Nothing is cleared before this, so the ovens should be fresh from the layout; reading twice
    // into the same ones would double their cookings.
    oven->cookings.push_back(cooking);
    // With several cookings in one oven, the last record decides what the chef does.
    oven->chef->status = workAt(cooking->status);
  }
  return true;
}

bool ShopInfoManager::socialCookingInfoToObj(Shop* shop, const std::string& text) const {
  const StateText cookings(text, "socialCookingInfo");
  if (!cookings.isReadable()) return cookings.isEmpty();
  // A floor without a stand isn't an error; the cookings have nowhere to go.
  if (!shop->socialOven) return true;
  // The stand may already hold dishes from an earlier reading, which would otherwise stay beside
  // the new ones.
  shop->socialOven->cookings.clear();
  for (const StateElement& record : cookings.root().children("socialCooking")) cookOnStand(record, *shop);
  return true;
}

bool ShopInfoManager::friendSocialCookingInfoToObj(Shop* shop, const std::string& text) const {
  const StateText cooking(text, "socialCookingInfo");
  if (!cooking.isReadable()) return cooking.isEmpty();
  // Here the root element is itself the one dish, with no list around it.
  if (shop->socialOven) cookOnStand(cooking.root(), *shop);
  return true;
}

bool ShopInfoManager::truckCookingInfoToObj(Shop* shop, const std::string& text) const {
  const StateText cookings(text, "truckCookingInfo");
  if (!cookings.isReadable()) return cookings.isEmpty();
  FoodTruck* truck = shop->thing<FoodTruck>();
  if (!truck) return true;
  const auto& book =
      bookOf(*shop, &UserManager::truckCookBookInfoManager, &FriendManager::truckCookBookInfoManager);
  for (const StateElement& record : cookings.root().children("truckCooking")) {
    const auto cooking = readDish(record);
    // The recipe only has to exist, since the portions come from the record.
    if (!book.getFoodInfo(cooking->foodId)) continue;
    cooking->quantity = record.numberOf("qty");
    truck->addCooking(cooking);
  }
  return true;
}
