/*
 * Lets the player choose a recipe for an oven and start cooking it. Choosing sets m_food,
 * drawFoodInfo works out m_offer from it, and makeClicked charges that offer. cookingCreate builds
 * the cooking and sends it, and onCookingCreateCompleted hands it to the oven once the purchase is
 * through. process follows changes from outside and rebuilds the list when progress() differs. The
 * oven's cookBookPlace keeps the recipe and the offset, so the next book starts there.
 */
#include "cookbook/CookBook.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "cookbook/BoostPanel.h"
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/CookingManager.h"
#include "cookbook/CookingQueue.h"
#include "cookbook/FoodHelp.h"
#include "cookbook/FoodUpgrade.h"
#include "cookbook/IngredientPanel.h"
#include "deco/OvenDeco.h"
#include "effect/NumberInfo.h"
#include "engine/Host.h"
#include "engine/input/Input.h"
#include "fooddeco/FoodDeco.h"
#include "network/Request.h"
#include "pantry/PantryManager.h"
#include "shop/BubblePopup.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "shop/StatusBar.h"
#include "tutorial/CafeTutorialManager.h"
#include "tutorial/TutorialManager.h"
#include "user/Payment.h"
#include "user/UserManager.h"

namespace {

// By oven.
constexpr const char* COOKING_SOUNDS[RECIPE_LINES] = {"cook_pot1",    "cook_board1",  "cook_frypan1",
                                                      "cook_frypan2", "cook_dessert", "cook_board2",
                                                      "cook_pot2",    "cook_frypan2", "cook_board1"};

}  // namespace

// --- Opening and closing ---

void CookBook::open(OvenDeco* oven) {
  CookBook* before = openedPopup<CookBook>();
  // Closing keeps the old book's place and shows the menu again, so it comes before the new book
  // reads the place and hides the menu. Afterwards `before` is only tested, not used.
  if (before) before->closeClicked();
  oven->chef->playEffect();
  deletePopup();
  CookBook* book = openPopup<CookBook>(oven);
  // The menu stays if the book couldn't be opened, as nothing would bring it back.
  if (book) statusBar()->showMenuLayer(false);
  if (before) engine::host().input().tapsGoOnIn(book);
}

CookBook::~CookBook() {
  if (m_kelpmoor) m_kelpmoor->removeUnusedTextures();
}

bool CookBook::init(OvenDeco* oven) {
  // Set first, because the default food and the layout both depend on the oven.
  m_oven = oven;
  m_food = getDefaultFood();
  if (!readBook()) return false;
  drawFoodInfo();
  InitFoodList();
  return true;
}

bool CookBook::readBook() {
  engine::Bindings bindings = scrollBindings();
  m_panel.bind(bindings);
  bindings.selector("makeClicked", this, &CookBook::makeClicked)
      .selector("upgradeClicked", this, &CookBook::upgradeClicked)
      .selector("decoClicked", this, &CookBook::decoClicked)
      .selector("leftChefClicked", this, &CookBook::leftChefClicked)
      .selector("rightChefClicked", this, &CookBook::rightChefClicked);
  if (!read("ccb/cooking/cookbook_main.ccbi", bindings)) return false;
  const bool hasNeighbours = m_oven->getShop()->ovenList.size() > 1;
  for (const auto& [arrow, picture, step] :
       {std::tuple("btnChefLeft", "layerOvenLeft", -1), std::tuple("btnChefRight", "layerOvenRight", 1)}) {
    node(arrow)->setVisible(hasNeighbours);
    // With a single oven the neighbour on both sides is the oven itself.
    m_kelpmoor->qtGraphics->drawCcbi(neighbour(step)->values.ccbi, 0, 0, node(picture));
  }

  node("layerSlots")->addChild(engine::create<CookingQueue>(m_oven));
  node("layerBoost")->addChild(engine::create<BoostPanel>(m_oven));
  // Only floor 1 bakes from bought ingredients. On other floors m_ingredients stays null, which
  // the methods below test.
  if (m_oven->floor == 1) {
    m_ingredients = engine::create<IngredientPanel>();
    node("layerIngredients")->addChild(m_ingredients);
  }
  addList();
  return true;
}

void CookBook::closeClicked() {
  keepPlace();
  if (StatusBar* bar = statusBar()) bar->showMenuLayer(true);
  close();
}

void CookBook::process() {
  drawCookButton();
  for (CookBookItemInfo* card : cardsInSight<CookBookItemInfo>()) card->drawOrders();
  // A cooking has been counted, perhaps with a new star, or the chef has learned a recipe.
  if (progress() == m_progress || m_kelpmoor->isSpinnerEnabled()) return;
  // InitFoodList reloads the list at the kept offset, so it is kept first. It also renews
  // m_progress, so one change leads to one rebuild.
  keepPlace();
  InitFoodList();
  drawFoodInfo();
}

OvenDeco* CookBook::neighbour(int step) const {
  OvenDeco* next = nullptr;
  // Goes around the ring of ids until the shop has an oven there. Adding RECIPE_LINES keeps the
  // remainder from being negative: with 9 lines, one step left of 0 is 8. The search ends at the
  // latest at this oven, which has to be in the shop.
  for (int id = m_oven->itemId; !next;) {
    id = (id + step + RECIPE_LINES) % RECIPE_LINES;
    next = ShopInfoManager::getOvenDeco(m_oven->getShop(), id);
  }
  return next;
}

// --- The recipes ---

void CookBook::keepPlace() const {
  m_oven->cookBookPlace.offset = m_list->offset();
}

FoodInfo* CookBook::getDefaultFood() const {
  const CookBookInfoManager& books = *m_kelpmoor->userManager->cookBookInfoManager;
  FoodInfo* last = books.getFoodInfo(m_oven->itemId, m_oven->cookBookPlace.recipe, m_oven->floor);
  // The last recipe is taken only if it can be cooked and no tutorial is running here. Otherwise
  // the place is set back to the first recipe, which the tutorial expects.
  if (last && last->isOpen() && !isTaughtAt(*m_oven)) return last;
  m_oven->cookBookPlace.recipe = 0;
  return books.getFoodInfo(m_oven->itemId, 0, m_oven->floor);
}

void CookBook::InitFoodList() {
  const CookBookInfoManager& books = *m_kelpmoor->userManager->cookBookInfoManager;
  m_recipes.clear();
  // Seasonal recipes come first, and only on floor 0. The cells stay empty until cellAt needs
  // them.
  for (int i = 0; m_oven->floor == 0 && i < player().getHalloweenRecipeCnt(); ++i) {
    int category = 0;
    int index = 0;
    player().getHalloweenFood(i, category, index);
    if (FoodInfo* food = books.getFoodInfo(category, index, m_oven->floor))
      m_recipes.push_back({food, nullptr});
  }
  if (const CookBookInfo* book = books.getCookBookInfo(m_oven->itemId, m_oven->floor)) {
    for (const auto& food : book->recipes) m_recipes.push_back({food, nullptr});
  }
  // After the recipes are in, since progress() adds up their counts.
  m_progress = progress();

  reloadList(m_oven->cookBookPlace.offset);
}

int CookBook::progress() const {
  // One sum stands for everything that matters to the list: level 2 with dishes cooked 5 and 3
  // times gives 10, and one more cooking gives 11.
  int count = m_oven->chef->upgradeLevel;
  for (const Recipe& recipe : m_recipes) count += recipe.food->cookingCnt;
  return count;
}

int CookBook::cellCount(engine::ListView*) {
  return static_cast<int>(m_recipes.size());
}

engine::Size CookBook::cellSize(engine::ListView*, int) {
  return CookBookItemInfo::SIZE;
}

engine::ListCell* CookBook::cellAt(engine::ListView*, int index) {
  auto& [food, cell] = m_recipes[index];
  // Each recipe keeps its own card until the next InitFoodList, so cards aren't shared between
  // recipes as in other lists. A seasonal one gets no chef.
  if (!cell) {
    cell = engine::make<CookBookItemInfo>();
    cell->drawFoodInfo(this, food, food->isSeasonal() ? nullptr : m_oven->chef.get());
  }
  return cell;
}

void CookBook::setItemInfo(CookBookItemInfo* cell) {
  // At most one card is selected, so the one before lets go first.
  if (m_selectedCell && m_selectedCell != cell) m_selectedCell->deselected();
  m_selectedCell = cell;
}

// Next time the book opens at this recipe, unless it is a seasonal one.
void CookBook::foodSelected(FoodInfo* food) {
  m_food = food;
  const auto& own =
      m_kelpmoor->userManager->cookBookInfoManager->getCookBookInfo(m_oven->itemId, m_oven->floor)->recipes;
  // The place is counted in the oven's own book, as getDefaultFood looks it up there. With two
  // seasonal recipes in front, index 3 of the list is recipe 1 of the book.
  const auto found = std::ranges::find(own, food, &engine::Ref<FoodInfo>::get);
  if (found != own.end()) m_oven->cookBookPlace.recipe = static_cast<int>(found - own.begin());
  drawFoodInfo();
}

void CookBook::showFoodHelp(FoodInfo* food, RecipeLocks locks) {
  openPopupOver<FoodHelp>(this, food, locks);
}

void CookBook::drawFoodInfo() {
  button("btnUpgrade")->setEnabled(m_food);
  if (m_food) {
    // Kept because the cook button charges this very offer.
    m_offer = RecipePanel::offerOf(*m_food);
    m_panel.draw(*m_food, m_offer);
    if (m_ingredients) m_ingredients->show(m_food);
  }
  drawCookButton();
}

// --- The tutorials ---

HandPlace CookBook::taught() {
  if (!isTaughtAt(*m_oven)) return {};
  // The ingredients come first, as the cook button is off until they are complete.
  if (m_ingredients && !m_ingredients->isComplete()) return m_ingredients->taught();
  return button(isTaughtToCook() ? "btnCook" : "btnDeco");
}

bool CookBook::isTaughtAt(const OvenDeco& oven) {
  const TutorialManager& tutorial = *m_kelpmoor->tutorialManager;
  // The tutorials take place at oven 0 of either floor.
  if (oven.itemId != 0) return false;
  if (oven.floor == 1) return m_kelpmoor->cafeTutorialManager->checkTutorial(rules::BAKE);
  return tutorial.checkTutorial(rules::COOK_FIRST_DISH) || tutorial.checkTutorial(rules::COOK_SECOND_DISH) ||
         tutorial.checkTutorial(rules::ADD_SIDE_DISH);
}

bool CookBook::isTaughtToCook() const {
  // In the side dish step the hand points at the deco button, so cooking isn't the lesson then.
  const bool isPlate = m_oven->floor == 0 && m_kelpmoor->tutorialManager->checkTutorial(rules::ADD_SIDE_DISH);
  return isTaughtAt(*m_oven) && !isPlate;
}

bool CookBook::isLater() const {
  const int step = m_kelpmoor->tutorialManager->step;
  // A dish still at oven 0 has to be dealt with before the table or storage step can go on, so new
  // cooking waits.
  const bool isCarried = m_oven->itemId == 0 && !m_oven->cookings.empty();
  return step == rules::ADD_SIDE_DISH ||
         (isCarried && (step == rules::FILL_TABLE || step == rules::FILL_STORAGE));
}

// Nothing is baked before its ingredients have been bought.
void CookBook::drawCookButton() {
  button("btnCook")->setEnabled(m_food && (!m_ingredients || m_ingredients->isComplete()));
}

void CookBook::upgradeClicked() {
  if (m_kelpmoor->tutorialManager->refuses()) return;
  openPopupOver<FoodUpgrade>(this, m_food, engine::Callback<>(this, &CookBook::drawFoodInfo));
}

// --- Side dishes ---

void CookBook::decoClicked() {
  const TutorialManager& tutorial = *m_kelpmoor->tutorialManager;
  // Before the side dish step the tutorial may refuse; from that step on the button works whatever
  // refuses() says.
  if (!m_food || (tutorial.step < rules::ADD_SIDE_DISH && tutorial.refuses())) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<FoodDeco>(m_food, m_oven, engine::Callback<>(this, &CookBook::drawFoodInfo));
}

// --- Cooking ---

void CookBook::makeClicked() {
  if (isLater()) return TutorialSteps::tellToFinish();
  if (m_oven->getEmptySlot() < 0)
    return tell(tr("사용 가능한 쿠킹 슬롯이 없습니다.", "There is no empty queue."));
  // The request holds a copy of the offer, so price and cooking agree even if m_offer is drawn
  // anew in between.
  buy({.price = {{rules::GOLD, m_offer.cost}},
       .saveReason = SaveReason::COOKING,
       .request = [this, offer = m_offer] { return cookingCreate(offer); },
       .isSale = m_offer.isSale},
      this, &CookBook::onCookingCreateCompleted);
}

Request* CookBook::cookingCreate(const RecipePanel::Offer& offer) {
  const ChefInfo& chef = *m_oven->chef;
  // Held here and not among the oven's cookings until the purchase is complete. makeClicked has
  // already made sure of an empty slot.
  m_newCooking = engine::make<CookingInfo>();
  m_newCooking->chefId = m_oven->itemId;
  m_newCooking->category = m_food->category;
  m_newCooking->foodId = m_food->id;
  m_newCooking->cost = offer.cost;
  m_newCooking->quantity = offer.portions;
  m_oven->enqueue(*m_newCooking, m_food->sec);

  CookingManager& server = *m_kelpmoor->cookingManager;
  if (m_oven->floor == 0)
    return server.CookingCreate(m_newCooking, offer.cost, offer.discount, chef.getName());
  // Reached only off floor 0. The pantry is reduced as the request is made; the numbers for it
  // appear on completion.
  for (const IngredientItemInfo& one : m_food->ingredients)
    m_kelpmoor->pantryManager->minusIngredient(one.shelf, one.id, one.cnt);
  return server.CafeCookingCreate(m_newCooking, chef.getName(), offer.cost, offer.discount,
                                  m_food->ingredients);
}

void CookBook::onCookingCreateCompleted() {
  m_kelpmoor->qtUtil->playEffect(COOKING_SOUNDS[m_oven->itemId]);
  // Moves the cooking to the oven and leaves m_newCooking empty for the next one.
  m_oven->cookings.push_back(std::exchange(m_newCooking, nullptr));
  m_oven->drawCookingInfo();
  for (const IngredientItemInfo& one : m_food->ingredients)
    NumberInfo::show(ownFloor(), rules::INGREDIENT + 10 * one.shelf + one.id, -one.cnt, AFTER_THE_PRICE);
  if (!isTaughtToCook()) return;
  TutorialSteps* tutorial = m_kelpmoor->tutorialManager;
  if (m_oven->floor == 1) tutorial = m_kelpmoor->cafeTutorialManager;
  // The current step counts as done, in the tutorial that belongs to this floor.
  tutorial->stepDone(tutorial->step);
}
