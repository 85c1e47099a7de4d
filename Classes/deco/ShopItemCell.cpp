/*
 * Shows things for sale, or given by events, with what the player still lacks for them, and brings
 * them to the floor on a tap. `drawFacts` works out the missing recipe and the locks and greys the
 * card by them. A tap checks again in a fixed order, recipe, sold out, then storage or level, and
 * ends in `get`, which by default goes through `placeFromShop` to `Furnishing::place`. Limits are
 * judged for the floor that is shown at that moment.
 */
#include "deco/ShopItemCell.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "character/manager/ManagerInfo.h"
#include "common/QtGraphics.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/FoodInfo.h"
#include "deco/DecoWindow.h"
#include "deco/Furnishing.h"
#include "rules/SeasonalRecipes.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tutorial/TutorialManager.h"
#include "user/UserManager.h"

namespace {

Shop* shownFloor() {
  return ownRestaurant()->shown();
}

}  // namespace

void placeFromShop(const ItemInfo& item) {
  // A negative maximum grade is raised to 0, so -1 is placed as grade 0.
  placeFromWindow(item, std::max(item.getMaxGrade(), 0));
}

void placeFromWindow(const ItemInfo& item, int grade) {
  if (auto* window = openedPopup<DecoWindow>()) window->closeClicked();
  Furnishing::place(item, grade);
}

// --- What the card says ---

bool ShopItemCell::isSoldOut() const {
  return item().checkSoldOut(shownFloor());
}

bool ShopItemCell::isTaught() const {
  return item().isTutorialTask() &&
         (item().kind == OVEN || item().itemId == TutorialManager::SHOWN_DECORATION);
}

void ShopItemCell::drawFacts() {
  const bool isOwned = isSoldOut();
  const bool isKitchen = item().kind.group == 0;
  // Kept for the tap, where a missing recipe is the first thing told.
  m_recipe = missingRecipe();
  if (m_recipe) m_recipe->drawSmallFood(65, 253, node("layerRecipe"));
  drawTheme();
  drawDiscount();
  drawGrade();
  drawCount();
  const bool isLocked = drawLocks();
  // There is one stand for friends' dishes, which then is the player's, not sold out.
  const bool isStand = item().kind == SOCIAL_OVEN && item().floor == 0;
  // Who works here can still be trained.
  const bool canBeUsed = isStand || (isKitchen && item().kind != FOOD_TABLE);
  // Being owned alone doesn't grey the stand or kitchen entries other than food tables, as these
  // still have a use.
  if (isLocked || m_recipe || (isOwned && !canBeUsed)) drawGrey();
  // What is owned leaves out facts step by step: kitchen entries stop before the reputation, and
  // the stand shows it but no price. Anything else shows all of it together with the sold out
  // layer.
  if (isKitchen && isOwned) return;
  drawReputation(item().getSp());
  if (isStand && isOwned) return;
  drawExpCashGold(item().getPrice(), item().values.exp);
  node("layerSoldOut")->setVisible(isOwned);
}

void ShopItemCell::drawDiscount() const {
  const int percent = item().getDiscount();
  node("layerDiscount")->setVisible(percent > 0);
  if (percent > 0)
    m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Center, 50, 82,
                                       "-" + std::to_string(percent) + "%", node("layerDiscount"));
}

// One of the levels is told: the first that the player can do something about.
bool ShopItemCell::drawLocks() const {
  const bool isUnknown = player().getSpecialPoint() < item().spLock;
  node("layerSpLock")->setVisible(isUnknown);
  if (isUnknown) drawNumber("layerSpLock", 68, 262, item().spLock, engine::Align::Left);
  // `drawLevelLock` has to come first: it also draws, and behind a true `isUnknown` the `||` would
  // skip it. Both locks can show at once.
  return drawLevelLock() || isUnknown;
}

bool ShopItemCell::drawLevelLock() const {
  const ItemValues& needed = item().values;
  const Shop* floor = shownFloor();
  // Upgrade levels count from 0 but are compared from 1: an upgrade level of 2 meets a needed 3.
  // Without a manager it is 0, which falls short of any needed level from 1 up.
  const int manager = floor->manager ? floor->manager->getUpgradeLevel() + 1 : 0;
  // The order decides which lock shows: shop level, then social level, then the manager's, which
  // matters only on floor number 1.
  if (player().level < needed.level) {
    drawLock("layerLevelLock", needed.level);
  } else if (player().socialLevel < needed.socialLevel) {
    drawLock("layerSocialLock", needed.socialLevel);
  } else if (floor->number() == 1 && manager < needed.mgrLevel) {
    drawLock("layerMgrLock", needed.mgrLevel);
  } else {
    return false;
  }
  return true;
}

void ShopItemCell::drawLock(const char* layer, int number) const {
  node(layer)->setVisible(true);
  drawNumber(layer, 68, 312, number, engine::Align::Left);
}

// A decoration that comes with a mastered seasonal recipe is sold once the player has mastered that.
FoodInfo* ShopItemCell::missingRecipe() const {
  if (item().values.event != 1) return nullptr;
  const auto recipe = rules::recipeFor(item().kind.category, item().itemId);
  FoodInfo* food = m_kelpmoor->userManager->cookBookInfoManager->getFoodInfo(
      FIRST_SEASONAL_CATEGORY + recipe.set, recipe.place, 0);
  // Null means that nothing stands in the way, also when no such recipe is found.
  return food && food->grade < MASTER_GRADE ? food : nullptr;
}

// --- A tap ---

void ShopItemCell::onButtonClicked() {
  const std::string& name = item().getName();
  if (m_recipe)
    return tell(tr("{0}{을} 구매하려면\n{1} 레시피를\n마스터해야 합니다.",
                   "You need to master\n{1} recipe\nto buy {0}.", name, m_recipe->getName()));
  // Comes before the level check, so a piece that the floor can't take again never gets to `get`,
  // even if one is stored.
  if (isSoldOut()) {
    const bool isPerson = item().kind.group == 0 && item().kind != FOOD_TABLE;
    // While the player furnishes, `refusesTraining` has already told them why, so no second
    // message follows.
    if (!isPerson || !refusesTraining()) tellSoldOut();
    return;
  }
  // What lies in the storage has been paid for.
  const bool isStored = item().kind.group != 0 && item().checkStorage();
  // A stored piece skips the level check. Kitchen entries (group 0) never count as stored here and
  // are always checked.
  if (isStored || item().checkLevel()) get();
}

void ShopItemCell::get() {
  placeFromShop(item());
}

void ShopItemCell::tellSoldOut() {
  // Other things stay silent here; a derived card can say more.
  if (item().kind == FOOD_TABLE) tellFoodTableLimit();
}

void tellFoodTableLimit() {
  const UserManager& user = *m_kelpmoor->userManager;
  const bool isCafe = shownFloor()->number() == 1;
  // The first floor counts seasonal recipes too: 12 open kitchen recipes and 3 seasonal ones allow
  // 15 tables. Floor number 1 is the café, which the text calls the 2nd floor, and it counts only
  // its own.
  const int open = isCafe ? user.getOpenRecipe(CAFE_RECIPES)
                          : user.getOpenRecipe(KITCHEN_RECIPES) + user.getOpenRecipe(SEASONAL_RECIPES);
  tell(
      tr("요리 진열대를 더 이상 설치할 수 없습니다.\n\n요리 진열대는 오픈되어 있는 요리 숫자만큼 설치할 수 "
         "있습니다. "
         "현재 {}층에서 오픈된 요리는 {}개 입니다.",
         "You can't have food tables anymore.\n\nYou can have food tables up to the number of open recipes. "
         "You have "
         "opened {1} recipe{s} on the {2}.",
         isCafe ? 2 : 1, open, isCafe ? "2nd floor" : "1st floor"));
}

bool refusesTraining() {
  // A mode other than zero means that the player is furnishing. True comes back only after the
  // message, so the caller just has to stop.
  if (!ownRestaurant()->mode()) return false;
  tell(tr("매장 인테리어중에는 사용할 수 없습니다.", "Not available while decorating the restaurant."));
  return true;
}

// --- What events give ---

void EventItemCell::drawFacts() {
  DecoItemCell::drawFacts();
  drawTheme();
  node("labelEvent")->setVisible(true);
}

void EventItemCell::onButtonClicked() {
  // With none in the storage a tap does nothing, as there is no price to pay for these.
  if (item().checkStorage()) placeFromShop(item());
}
