/*
 * Lets the player pick one of a stall's recipes from a list of cards and pays for cooking it. A
 * card's choice comes back through foodSelected to drawFoodInfo, which sets the offer that
 * makeClicked charges. Once the payment asks for its request, cookConfirm builds the dish;
 * onCookingCreateCompleted then hands it to the stall. Meanwhile process compares a progress
 * number each frame and redraws list and panel when it has changed.
 */
#include "cookbook/StallCookBook.h"

#include <utility>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "cookbook/CookingQueue.h"
#include "network/Request.h"
#include "shop/StatusBar.h"
#include "user/Payment.h"

StallCookBook::~StallCookBook() {
  if (m_kelpmoor) m_kelpmoor->removeUnusedTextures();
}

// Refuses an empty list, because the first recipe is chosen at once and everything drawn
// afterwards relies on m_food.
bool StallCookBook::init(Stall* stall, Recipes recipes, SaveReason saveReason) {
  if (recipes.empty()) return false;
  m_stall = stall;
  m_kept = m_stall.object();
  m_recipes = std::move(recipes);
  m_saveReason = saveReason;
  m_food = m_recipes.front();
  engine::Bindings bindings = scrollBindings();
  m_panel.bind(bindings);
  if (!read("ccb/cooking/cookbook_page.ccbi",
            bindings.selector("makeClicked", this, &StallCookBook::makeClicked)))
    return false;
  node("layerSlots")->addChild(engine::create<CookingQueue>(stall));
  addList();
  drawFoodInfo();
  fillList();
  return true;
}

void StallCookBook::closeClicked() {
  if (StatusBar* bar = statusBar()) bar->showMenuLayer(true);
  close();
}

// --- The dishes ---

void StallCookBook::process() {
  // While the spinner turns, m_progress keeps its old value, so a change isn't lost but drawn in a
  // later frame.
  if (progress() == m_progress || m_kelpmoor->isSpinnerEnabled()) return;
  fillList();
  drawFoodInfo();
}

void StallCookBook::fillList() {
  // A card draws its lock only when it is constructed, so all are dropped here and cellAt makes
  // new ones on demand. The old offset keeps the list where the player had scrolled it.
  m_cells.assign(m_recipes.size(), nullptr);
  m_progress = progress();
  reloadList(m_list->offset());
}

int StallCookBook::progress() const {
  int count = 0;
  // Three recipes cooked 4, 0 and 0 times, the first two open, give 5 + 1 + 0 = 6; opening the
  // third makes it 7.
  for (const auto& food : m_recipes) count += food->cookingCnt + (food->isOpen() ? 1 : 0);
  return count;
}

int StallCookBook::cellCount(engine::ListView*) {
  return static_cast<int>(m_cells.size());
}

engine::Size StallCookBook::cellSize(engine::ListView*, int) {
  return RecipeCell::SIZE;
}

engine::ListCell* StallCookBook::cellAt(engine::ListView*, int index) {
  auto& cell = m_cells[index];
  if (!cell)
    cell = engine::make<StallRecipeCell>(m_recipes[index],
                                         StallRecipeCell::Selected(this, &StallCookBook::foodSelected));
  return cell;
}

void StallCookBook::foodSelected(StallRecipe* food) {
  m_food = food;
  drawFoodInfo();
}

void StallCookBook::drawFoodInfo() {
  m_offer = m_food->getOffer();
  m_panel.draw(*m_food, m_offer);
  node("layerBakery")->removeAllChildren();
  m_food->drawFood(540, 366, node("layerBakery"), 0.8F);
}

// --- Cooking ---

void StallCookBook::makeClicked() {
  if (m_stall->getEmptySlot() < 0)
    return tell(tr("사용 가능한 쿠킹 슬롯이 없습니다.", "There is no empty queue."));
  // The request holds its own copy of the offer, so a redraw in between can't make the dish differ
  // from the price that is paid.
  buy({.price = {{rules::GOLD, m_offer.cost}},
       .saveReason = m_saveReason,
       .request = [this, offer = m_offer] { return cookConfirm(offer); },
       .isSale = m_offer.isSale},
      this, &StallCookBook::onCookingCreateCompleted);
}

Request* StallCookBook::cookConfirm(const RecipePanel::Offer& offer) {
  m_newDish = engine::make<StallDish>();
  m_newDish->foodId = m_food->id;
  m_newDish->cost = offer.cost;
  m_newDish->quantity = offer.portions;
  // The dish isn't in the stall yet, so enqueue counts only those before it and gives it the next
  // place and its times, which the request needs.
  m_stall->enqueue(*m_newDish, m_food->sec);
  return m_stall->requestCooking(*m_newDish, offer);
}

void StallCookBook::onCookingCreateCompleted() {
  m_kelpmoor->qtUtil->playEffect("cook_pot1");
  m_stall->addCooking(m_newDish);
  m_newDish = nullptr;
}
