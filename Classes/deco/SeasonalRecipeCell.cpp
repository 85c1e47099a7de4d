/*
 * Shows a seasonal recipe as a card that either sells it or switches it on and off. The state lies
 * in the player's `EventFoodInfo` sets, read through `has` and written through `valueOf` once the
 * server has answered. A tap on a recipe that isn't bought goes to `offer`, which checks month and
 * level before `buy`; a tap on a bought one asks the server for the opposite state. While the
 * recipe is on sale, `update` keeps the timer current.
 */
#include "deco/SeasonalRecipeCell.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "achievement/AchievementManager.h"
#include "achievement/Actions.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "cookbook/CookingManager.h"
#include "deco/DecoWindow.h"
#include "deco/SeasonalRecipeHelp.h"
#include "network/Request.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "user/EventFoodInfo.h"
#include "user/Payment.h"
#include "user/UserManager.h"

namespace {

constexpr const char* MONTHS[] = {"January", "February", "March",     "April",   "May",      "June",
                                  "July",    "August",   "September", "October", "November", "December"};

// The member pointer picks the array, such as `recipeBuy` or `recipeOn`, and the recipe's place
// picks the entry in it. A missing set is added to the player's, so that the first purchase of a
// season has somewhere to be written.
int& valueOf(std::array<int, 5> EventFoodInfo::*values, rules::SeasonalRecipe recipe) {
  EventFoodInfo* set = player().getEventFoodInfoByType(recipe.set);
  if (!set) {
    set = player().eventFood.emplace_back(engine::make<EventFoodInfo>());
    set->type = recipe.set;
  }
  return (set->*values)[recipe.place];
}

// Only reads: a missing set counts as "no" and isn't created, unlike in `valueOf`.
bool has(std::array<int, 5> EventFoodInfo::*values, rules::SeasonalRecipe recipe) {
  const EventFoodInfo* set = player().getEventFoodInfoByType(recipe.set);
  return set && (set->*values)[recipe.place] == 1;
}

Request* halloweenRecipeBuy(rules::SeasonalRecipe recipe, int version) {
  // What was sold while the player furnishes: the server hears of that gold with the layout.
  const Restaurant& own = *ownRestaurant();
  if (own.decoChanged || own.storageChanged) m_kelpmoor->myShop->updateDeco(1);
  return m_kelpmoor->cookingManager->HalloweenRecipeBuy(recipe.set, recipe.place, version);
}

}  // namespace

bool SeasonalRecipeCell::isBought() const {
  return has(&EventFoodInfo::recipeBuy, m_recipe);
}

bool SeasonalRecipeCell::isOn() const {
  return has(&EventFoodInfo::recipeOn, m_recipe);
}

// Months count from 1, as in `MONTHS[month - 1]` below.
bool SeasonalRecipeCell::isOnSale() const {
  return player().month == rules::SEASONAL_MONTHS[m_recipe.set];
}

// --- What the card says ---

bool SeasonalRecipeCell::init(FoodInfo* recipe) {
  m_food = recipe;
  // Has to be set before `isBought`, `isOn` and `isOnSale` are asked, since they all look the
  // recipe up by it.
  m_recipe = {recipe->getEventFoodType(), recipe->id};
  if (!read("ccb/decoShop/foodItem.ccbi")) return false;
  label("labelName")->setText(recipe->getName());
  recipe->drawFood(140, 150, node("layerImage"), 255, 0.45F, false);
  const int level = rules::levelFor(m_recipe);
  const bool isLocked = player().level < level;
  node("layerLevelLock")->setVisible(isLocked);
  drawNumber("layerLevelLock", 68, 312, level, engine::Align::Left);
  // A bought recipe shows its stars and its switch; any other shows its price and, in its month,
  // the time left.
  if (isBought()) {
    if (recipe->grade > 0) drawStars(node("layerNumber"), {65, 110}, recipe->grade, MASTER_GRADE);
    node("sprMaster")->setVisible(recipe->grade == MASTER_GRADE);
    setSprite();
  } else {
    drawExpCashGold(rules::priceOf(m_recipe), 0);
    drawOffer();
  }
  // A bought recipe is grey too while the player's level is below the one it needs.
  if (isLocked || !isBought()) drawGrey();
  return true;
}

// Sets both layers each time, because it also runs after a switch, when the other one is still
// visible.
void SeasonalRecipeCell::setSprite() const {
  node("layerOn")->setVisible(isOn());
  node("layerOff")->setVisible(!isOn());
}

void SeasonalRecipeCell::drawOffer() {
  if (!isOnSale()) return;
  node("layerTimer")->setVisible(true);
  drawEventFoodTimer();
  // Only a card with a timer asks for updates, so `update` can draw without checking the month
  // again.
  startUpdate();
}

void SeasonalRecipeCell::update(float) {
  drawEventFoodTimer();
}

void SeasonalRecipeCell::drawEventFoodTimer() const {
  // From 1000 to 5000 at server time 4000, 1000 of 4000 seconds are left and the gauge gets 0.75.
  // After the end nothing is left and it gets 1; a span of 0 or less gives 0 instead of a division
  // by zero.
  const double whole = player().endTime - player().startTime;
  const double left = std::max(0.0, player().endTime - m_kelpmoor->userManager->getServerTimeSecs());
  const auto passed = static_cast<float>(whole > 0 ? (whole - left) / whole : 0);
  m_kelpmoor->qtGraphics->drawTimer(sprite("sprGauge"), passed,
                                    m_kelpmoor->qtUtil->getRemainTime(static_cast<int>(left)),
                                    node("layerTimerNumber"));
}

void SeasonalRecipeCell::infoTapped() {
  openPopup<SeasonalRecipeHelp>(m_food);
}

// --- A tap ---

void SeasonalRecipeCell::onButtonClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (!isBought()) return offer();
  askServer(m_kelpmoor->cookingManager->HalloweenRecipeOn(m_recipe.set, m_recipe.place, !isOn()), this,
            &SeasonalRecipeCell::onCompleteHalloweenRecipeOn);
}

void SeasonalRecipeCell::onCompleteHalloweenRecipeOn() {
  // `isOn()` still tells the state from before the tap, as nothing was changed locally while
  // waiting for the server.
  valueOf(&EventFoodInfo::recipeOn, m_recipe) = isOn() ? 0 : 1;
  m_kelpmoor->achievementManager->countAnew();
  setSprite();
}

// Tells only the first obstacle: the wrong month comes before a level that is too low. Only when
// neither applies does the purchase begin.
void SeasonalRecipeCell::offer() {
  const std::string& name = m_food->getName();
  const int month = rules::SEASONAL_MONTHS[m_recipe.set];
  // Korean uses the month's number and English its name, so both are passed: for August, {1} is 8
  // and {2} is `MONTHS[7]`.
  if (!isOnSale())
    return tell(tr("{0} 레시피는\n{1}월에 구매할 수 있습니다.", "You can buy {0}\nin {2}.", name, month,
                   MONTHS[month - 1]));
  if (const int level = rules::levelFor(m_recipe); player().level < level)
    return tell(
        tr("{} 레시피를 구매하려면\n매장 레벨이 {} 이상이어야 합니다.\n현재 매장 레벨은 {}입니다.",
           "Your shop level must be at least {1}\nto buy {0} recipe.\nYour current shop level is {2}.", name,
           level, player().level));

  const rules::Amount price = rules::priceOf(m_recipe);
  const bool isGold = price.good == rules::GOLD;
  // The shop is the same upstairs, where bakers can't.
  const std::string chefs = ownRestaurant()->shownFloor == 0 ? tr("모든", "All chefs")
                                                             : tr("1층의 모든", "All chefs of the 1st floor");
  // All four texts get name, price and chefs in this order. English says the price first and
  // therefore numbers its places.
  buy({.price = {price},
       .question = tr(isGold ? "{} 레시피를 구매하는데\n{} 골드가 사용됩니다.\n구매한 레시피는 {} 요리사가 "
                               "언제든지 요리를 할 수 있습니다.\n\n레시피를 구매하시겠어요?"
                             : "{} 레시피를 구매하는데\n{} 가리비가 사용됩니다.\n구매한 레시피는 {} 요리사가 "
                               "요리를 할 수 있습니다.\n\n레시피를 구매하시겠어요?",
                      isGold ? "It costs {1} Gold to buy\n{0} recipe.\n{2} can cook the recipe "
                               "anytime.\n\nDo you want to buy it?"
                             : "It costs {1} Viroru to buy\n{0} recipe.\n{2} can cook the "
                               "recipe.\n\nDo you want to buy it?",
                      name, price.count, chefs),
       .saveReason = SaveReason::CATALOGUE,
       .request = [recipe = m_recipe,
                   version = m_food->version] { return halloweenRecipeBuy(recipe, version); }},
      this, &SeasonalRecipeCell::onCompleteHalloweenRecipeBuy);
}

void SeasonalRecipeCell::onCompleteHalloweenRecipeBuy() {
  // A bought recipe is switched on at once. Price, timer and grey no longer fit the card after
  // this, so the whole window is refreshed rather than just the switch.
  valueOf(&EventFoodInfo::recipeBuy, m_recipe) = 1;
  valueOf(&EventFoodInfo::recipeOn, m_recipe) = 1;
  count(Action::OPEN_SEASONAL_RECIPE);
  DecoWindow::refreshOpen();
  tell(tr("{} 레시피를 구매하였습니다.", "You have bought {} recipe.", m_food->getName()));
}
