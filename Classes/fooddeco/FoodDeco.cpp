/*
 * Lets the player edit a copy of a recipe's plate. Touches and buttons change the copy, mostly
 * through m_chosen, and the redraw follows from the list of side dishes. A dish from the shop or
 * the storage is chosen and new at first, and leaving it in that state takes it off again. Saving
 * is a chain: earned gold if there is some, then the plate, then takeOver, which gives the saved
 * side dishes to the recipe, and last the step that waits in m_next.
 */
#include "fooddeco/FoodDeco.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "fooddeco/FoodDecoShop.h"
#include "fooddeco/FoodDecoStorage.h"
#include "fooddeco/FoodDecoUpgrade.h"
#include "fooddeco/PlateArea.h"
#include "network/Request.h"
#include "shop/FoodstuffStorageManager.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "tutorial/TutorialManager.h"
#include "user/SaveReason.h"
#include "user/UserManager.h"

namespace {

// The middle of the plate's lower edge, in the layout.
constexpr int PLATE_X = 540;
constexpr int PLATE_Y = 190;
constexpr engine::Vec2 PLATE{PLATE_X, PLATE_Y};
constexpr int FIRST_Y = 150;  // of a new side dish, above it

constexpr float PRESSED_SCALE = 1.1F;

// The chosen dish's buttons stay on the screen and off the controls, wherever it lies.
constexpr float BUTTONS_LEFT = 296;
constexpr float BUTTONS_TOP = 628;

// Each side dish is copied with its place, so that moving one here leaves the recipe's alone. This
// counts on clone() leaving the list empty; otherwise the dishes would lie there twice. The copies
// have no sprite yet and get their own when they are drawn.
engine::Ref<FoodInfo> copyOf(const FoodInfo& recipe) {
  const engine::Ref<FoodInfo> copy = recipe.clone();
  for (const auto& dish : recipe.sideDishes) copy->sideDishes.emplace_back(dish->copy());
  return copy;
}

}  // namespace

// --- Opening ---

bool FoodDeco::init(FoodInfo* recipe, OvenDeco* oven, engine::Callback<> closed) {
  m_recipe = recipe;
  m_oven = oven;
  m_closed = closed;
  m_plate = copyOf(*recipe);
  if (!read("ccb/cooking/decofood_main.ccbi", engine::Bindings()
                                                  .selector("decoClicked", this, &FoodDeco::decoClicked)
                                                  .selector("storageClicked", this, &FoodDeco::storageClicked)
                                                  .selector("upgradeClicked", this, &FoodDeco::upgradeClicked)
                                                  .selector("checkClicked", this, &FoodDeco::checkClicked)
                                                  .selector("cancelClicked", this, &FoodDeco::cancelClicked)
                                                  .selector("sellClicked", this, &FoodDeco::sellClicked)
                                                  .selector("flipClicked", this, &FoodDeco::flipClicked)
                                                  .selector("rotateClicked", this, &FoodDeco::rotateClicked)
                                                  .selector("scaleClicked", this, &FoodDeco::scaleClicked)))
    return false;
  // The controls work on the copy, so m_plate has to exist by now. They call chosenChanged, which
  // needs a chosen dish.
  m_controls = engine::create<PlateControls>(m_plate, engine::Callback<>(this, &FoodDeco::chosenChanged));
  if (!m_controls) return false;
  node("layerControl")->addChild(m_controls);
  label("labelName")->setText(recipe->getName());
  m_plate->setFood(PLATE_X, PLATE_Y, node("layerFood"));
  m_marker = m_kelpmoor->qtGraphics->drawCcbi("ccb/effect/scatter.ccbi", 0, 0, node("layerFood"));
  if (!m_marker) return false;
  drawDishes();
  showAgain();
  return true;
}

void FoodDeco::showAgain() {
  setVisible(true);
  drawStorageCnt();
  setInfo();
}

void FoodDeco::drawStorageCnt() const {
  drawCount("sprBgNum", m_kelpmoor->foodstuffStorageManager->getTotalCnt());
}

HandPlace FoodDeco::taught() {
  if (!isTaught()) return {};
  // The chosen dish is asked for first, because it lies in sideDishes as well: with one chosen the
  // hand shows the check button, with an empty plate the shop, and with a dish that is settled the
  // way out.
  return button(m_chosen ? "btnCheck" : m_plate->sideDishes.empty() ? "btnDeco" : "btnBack");
}

bool FoodDeco::isTaught() const {
  return m_kelpmoor->tutorialManager->checkTutorial(rules::ADD_SIDE_DISH) && m_oven->itemId == 0;
}

// --- Drawing ---

void FoodDeco::drawDishes() {
  engine::Node* layer = node("layerFood");
  int index = 0;
  // The place in the list decides the height: a later dish lies above an earlier one.
  for (const auto& dish : m_plate->sideDishes) dish->setItem(PLATE_X, PLATE_Y, index++, layer);
  node("layerPopup")->setVisible(m_chosen);
  m_marker->setVisible(m_chosen);
  if (!m_chosen || !m_chosen->sprite) return;
  // One below the chosen dish keeps the marker behind it: the third dish has z 202, so the marker
  // gets 201. It is added anew each time, since that height depends on which dish is chosen.
  layer->addChild(m_marker, m_chosen->sprite->z() - 1);
  const engine::Vec2 place = m_chosen->sprite->position();
  m_marker->setPosition(place);
  // A dish at (200, 700) gets its buttons at (296, 628); one at (500, 400) has them right where it
  // lies.
  node("layerPopup")->setPosition({std::max(place.x, BUTTONS_LEFT), std::min(place.y, BUTTONS_TOP)});
}

// A new dish counts here too, before it is settled, so the player sees what it would bring.
int FoodDeco::price() const {
  int sum = m_plate->price;
  for (const auto& dish : m_plate->sideDishes) sum += dish->getPlusGold();
  return sum;
}

// How many lie there beside the chosen one.
void FoodDeco::setInfo() const {
  engine::Node* layer = node("layerDecoNumber");
  layer->removeAllChildren();
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const auto count = static_cast<int>(m_plate->sideDishes.size()) - (m_chosen ? 1 : 0);
  graphics.drawNumber(NumberType::WHITE, engine::Align::Right, 954, 420, count, layer);
  graphics.drawNumber(NumberType::YELLOW, engine::Align::Left, 974, 420, m_plate->grade, layer);
  graphics.drawNumber(NumberType::WHITE, engine::Align::Right, 954, 320, m_plate->price, layer);
  // Taking the plate's own price off again leaves what the side dishes add. Unlike the count
  // above, this includes the chosen one.
  graphics.drawNumber(NumberType::YELLOW, engine::Align::Left, 974, 320, price() - m_plate->price, layer);
}

void FoodDeco::drawChosen() const {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  graphics.setSprite(sprite("sprChosen"), m_chosen->largePicture);
  label("labelChosen")->setText(m_chosen->getName());
  node("layerDecoInfoNumber")->removeAllChildren();
  graphics.drawNumber(NumberType::YELLOW, engine::Align::Center, 353, 19, m_chosen->getPlusGold(),
                      node("layerDecoInfoNumber"));
}

// --- The finger ---

bool FoodDeco::touchBegan(const engine::Touch& touch) {
  // The uppermost under it.
  const auto& dishes = m_plate->sideDishes;
  // Later dishes are drawn higher, so the search starts at the end of the list. A dish without a
  // picture can't be pressed.
  const auto pressed = std::find_if(dishes.rbegin(), dishes.rend(), [&](const auto& dish) {
    return dish->sprite && dish->sprite->covers(touch.position);
  });
  if (pressed == dishes.rend()) return true;
  m_pressed = *pressed;
  m_press.begin(touch.position);
  engine::Sprite& picture = *m_pressed->sprite;
  // Both axes are multiplied, so a flipped picture stays flipped: (-1, 1) becomes (-1.1, 1.1).
  // Only the sprite grows; the dish keeps its scale, and the next drawDishes sets the picture back
  // to it.
  picture.setScale(picture.scaleX() * PRESSED_SCALE, picture.scaleY() * PRESSED_SCALE);
  return true;
}

void FoodDeco::touchMoved(const engine::Touch& touch) {
  if (!m_pressed) return;
  // Only the chosen dish moves with the finger. Another one waits to be chosen when the finger
  // lifts, and is given up as soon as m_press stops following.
  if (m_pressed == m_chosen) {
    moveChosen(touch.position);
    // Has to come after moveChosen, whose redraw shows the buttons again. They return with the
    // redraw when the finger lifts.
    node("layerPopup")->setVisible(false);
  } else if (!m_press.follow(touch.position)) {
    touchLost();
  }
}

void FoodDeco::touchEnded(const engine::Touch& touch) {
  // A reference of its own, because touchLost clears m_pressed. That call also brings the picture
  // back to its normal size.
  const engine::Ref<FoodDecoItemInfo> pressed = m_pressed;
  if (!pressed) return;
  touchLost();
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (pressed == m_chosen) {
    moveChosen(touch.position);
  } else {
    // The old dish is left before the new one is chosen; the other way round, this would deselect
    // the dish that was just pressed.
    leaveChosen();
    decoSelected(pressed, PlateControls::ORDER);
  }
}

void FoodDeco::touchLost() {
  m_pressed = nullptr;
  drawDishes();
}

void FoodDeco::moveChosen(engine::Vec2 screen) {
  // A dish's place is counted from the middle of the plate's lower edge: a finger at (600, 290) in
  // the layer gives (60, 100). Fractions are cut off.
  const engine::Vec2 place = node("layerFood")->fromScreen(screen) - PLATE;
  m_chosen->x = static_cast<int>(place.x);
  m_chosen->y = static_cast<int>(place.y);
  chosenChanged();
}

// --- The chosen one ---

void FoodDeco::decoSelected(FoodDecoItemInfo* dish, PlateControls::Mode mode) {
  m_chosen = dish;
  // Takes the dish for a settled one, with a button to sell and none to cancel. For a new one
  // installItem changes this after the call.
  m_isNew = false;
  // Choosing alone already counts as a change, even if the dish is never moved.
  m_isChanged = true;
  for (const auto& [name, isShown] : {std::pair("btnCancel", false), std::pair("btnGold", true)})
    button(name)->setVisible(isShown);
  m_controls->show(dish, mode);
  node("layerDecoInfo")->setVisible(true);
  drawChosen();
  setInfo();
  drawDishes();
}

// All of it stays on the plate.
void FoodDeco::chosenChanged() {
  if (const engine::Sprite* picture = m_chosen->sprite) {
    // The dish's own scale is used and not the sprite's, which is negative for a flipped one and
    // larger while pressed. A picture 100 wide at scale 1.5 counts as 150.
    const engine::Size size{picture->size().width * m_chosen->scale,
                            picture->size().height * m_chosen->scale};
    const engine::Vec2 place = checkBoundary(
        {static_cast<float>(m_chosen->x), static_cast<float>(m_chosen->y)}, size, m_chosen->rotation);
    // The corrected place is written back to the dish, so what is saved is what the player sees.
    m_chosen->x = static_cast<int>(place.x);
    m_chosen->y = static_cast<int>(place.y);
  }
  drawDishes();
}

void FoodDeco::setTwinklePop() const {
  // Plays where the marker stands, which is where drawDishes last found the chosen dish.
  m_kelpmoor->qtGraphics->setPopout(m_marker->x(), m_marker->y(), node("layerEffect"));
}

// The dish stays on the plate, even a new one, which counts as settled from here on. Whoever wants
// an unsettled one gone calls leaveChosen instead.
void FoodDeco::decoDeselected() {
  setTwinklePop();
  m_chosen = nullptr;
  m_isNew = false;
  m_controls->hide();
  drawDishes();
  setInfo();
}

void FoodDeco::leaveChosen() {
  if (!m_chosen) return;
  if (m_isNew) return removeSelectedItem();
  decoDeselected();
}

void FoodDeco::removeSelectedItem() {
  m_pressed = nullptr;
  // The picture has to be taken away by hand: drawDishes goes through the list only, and would
  // leave it on the layer once the dish is erased.
  if (m_chosen->sprite) m_chosen->sprite->removeFromParent();
  std::erase(m_plate->sideDishes, m_chosen);
  m_chosen = nullptr;
  m_isNew = false;
  m_controls->hide();
  node("layerDecoInfo")->setVisible(false);
  drawDishes();
  setInfo();
}

void FoodDeco::flipClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_chosen->flipped = !m_chosen->flipped;
  control(PlateControls::ORDER);
  // The picture turns over only when setItem gives it its scale again.
  drawDishes();
}

void FoodDeco::control(PlateControls::Mode mode) {
  setTwinklePop();
  m_controls->show(m_chosen, mode);
}

// --- The shop, the storage and the upgrades ---

bool FoodDeco::checkLevel() const {
  const auto count = static_cast<int>(m_plate->sideDishes.size());
  // The grade is the number of side dishes that the plate has room for: at grade 2 a second one
  // may come, a third may not.
  if (count < m_plate->grade) return true;
  const std::string full = tr("이미 사이드 디쉬를 모두 추가했습니다.", "You already have all side dishes.");
  // Asks the recipe itself and not the copy from the opening. If the grade takes 50 and 38 have
  // been cooked, 12 are missing. At the highest grade the number isn't shown.
  const int missing = m_recipe->getGradeCnt() - m_recipe->cookingCnt;
  tell(count == MASTER_GRADE
           ? full
           : full + tr("\n사이드 디쉬를 추가하기 위해서는\n{}번을 더 만들어야 합니다.",
                       "\nYou need to make the food\n{} more time{s} to add a sidedish.", missing));
  return false;
}

bool FoodDeco::installItem(const FoodDecoItemInfo& dish, Source source) {
  if (!checkLevel()) return false;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // clone() leaves the place out, so the dish starts unturned, at scale 1 and with x 0, and its
  // middle comes to (540, 340) in the layer. The entry that was passed in stays as it is.
  const engine::Ref<FoodDecoItemInfo> placed = dish.clone();
  placed->y = FIRST_Y;
  m_plate->sideDishes.push_back(placed);
  decoSelected(placed, PlateControls::ORDER);
  // Must follow decoSelected, which clears this flag and sets the buttons for a settled dish.
  m_isNew = true;
  m_source = source;
  button("btnCancel")->setVisible(true);
  button("btnGold")->setVisible(false);
  // The bounds need the size of the picture, which exists only since decoSelected has drawn it.
  chosenChanged();
  return true;
}

void FoodDeco::decoClicked() {
  // During the lesson the shop stays open to the player as long as the plate is empty; the storage
  // and the upgrades don't.
  if (isTaught() && !m_plate->sideDishes.empty() && m_kelpmoor->tutorialManager->refuses()) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // An unsettled dish leaves the plate here, so that installItem later finds none chosen that it
  // would pass over.
  leaveChosen();
  if (openPopup<FoodDecoShop>()) setVisible(false);
}

void FoodDeco::storageClicked() {
  if (isTaught() && m_kelpmoor->tutorialManager->refuses()) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  leaveChosen();
  if (openPopup<FoodDecoStorage>()) setVisible(false);
}

void FoodDeco::upgradeClicked() {
  if (isTaught() && m_kelpmoor->tutorialManager->refuses()) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  leaveChosen();
  // The upgrades open at once if nothing has changed, and otherwise at the end of the saving
  // chain.
  saveBefore(this, &FoodDeco::goToUpgrade);
}

void FoodDeco::goToUpgrade() {
  node("layerDecoInfo")->setVisible(false);
  if (openPopup<FoodDecoUpgrade>(this)) setVisible(false);
}

// --- Saving ---

void FoodDeco::save(engine::Callback<> next) {
  if (m_isChanged) {
    readyForUpdate(SaveReason::SIDE_DISHES, next);
  } else {
    next();
  }
}

void FoodDeco::saveUpgrades(const std::string& upgrades, engine::Callback<> next) {
  // Kept until updateFoodDeco sends it, as the shop's update may come first. This saves even
  // without m_isChanged, since the upgrades themselves are the news.
  m_upgrades = upgrades;
  readyForUpdate(SaveReason::SIDE_DISH_UPGRADE, next);
}

// Guests have paid for the plate that they saw, and gold that the server hasn't heard of may have paid for
// it.
void FoodDeco::readyForUpdate(SaveReason reason, engine::Callback<> next) {
  // Waits here for one or two answers. There is room for one step only, so a save must be over
  // before the next one begins.
  m_next = next;
  UserManager& user = *m_kelpmoor->userManager;
  if (player().getEarnGold() > 0) {
    askServer(user.updateShop(reason), this, &FoodDeco::onUpdateShopCompleted);
  } else {
    onUpdateShopCompleted();
  }
}

void FoodDeco::onUpdateShopCompleted() {
  askServer(updateFoodDeco(), this, &FoodDeco::onUpdateFoodDecoCompleted);
}

// Without a new one, which nobody has paid for.
Request* FoodDeco::updateFoodDeco() {
  // A fresh copy, so that what the player moves while the request is under way doesn't get into
  // what takeOver hands to the recipe.
  m_saved = copyOf(*m_plate);
  if (m_isNew) {
    // The copies are other objects, so the new dish can't be looked up among them. copyOf keeps
    // the order, and its index in m_plate fits m_saved as well.
    const auto place = std::ranges::find(m_plate->sideDishes, m_chosen) - m_plate->sideDishes.begin();
    m_saved->sideDishes.erase(m_saved->sideDishes.begin() + place);
  }
  UserManager& user = *m_kelpmoor->userManager;
  player().buyGold(trade.boughtGold);
  player().buyCash(trade.boughtViroru);
  player().sellGold(trade.soldGold);
  player().sellCnt(trade.soldCount);
  // Emptied once the player's accounts have it, or the next save would count the same trade again.
  trade = {};
  // While a dish is chosen the player may still move it, or it is new and wasn't sent, so the
  // plate stays due for another save.
  m_isChanged = m_chosen;
  m_kelpmoor->foodstuffStorageManager->tellLent();
  // Taken out and emptied in one go, so that the next save is an ordinary one again.
  const std::string upgrades = std::exchange(m_upgrades, "");
  return upgrades.empty() ? user.updateFoodDeco(m_saved, m_recipe->floor)
                          : user.upgradeFoodDeco(m_saved, upgrades.c_str(), m_recipe->floor);
}

void FoodDeco::onUpdateFoodDecoCompleted() {
  takeOver();
  // m_next is cleared before the call, because the step may start a save of its own; clearing it
  // afterwards would lose the new one.
  std::exchange(m_next, nullptr)();
}

// Guests pay for what the server knows, and see it.
void FoodDeco::takeOver() const {
  // The recipe now shares these dishes with m_saved. That does no harm to either, as the editor
  // moves only those of m_plate and the next save makes new copies.
  m_recipe->sideDishes = m_saved->sideDishes;
  if (isTaught()) m_kelpmoor->tutorialManager->stepDone(rules::ADD_SIDE_DISH);
  redrawFood();
}

void FoodDeco::redrawFood() const {
  const Shop* floor = ownFloor(m_recipe->floor);
  if (!floor) return;
  // Food on a table is matched by category and id, as it may be another object; an oven is matched
  // by the recipe object itself.
  for (const auto& table : floor->foodTableList)
    if (table->food && table->food->category == m_recipe->category && table->food->id == m_recipe->id)
      table->drawFood();
  for (const auto& oven : floor->ovenList)
    if (oven->getFoodInfo(0) == m_recipe) oven->drawCookingInfo();
}

// The lesson isn't over before its side dish stays.
void FoodDeco::gamePauses() {
  // Leaves m_next alone and doesn't send earned gold first. Outside the lesson a new dish doesn't
  // hold this up: the rest of the plate is saved without it.
  if (m_isChanged && !(m_isNew && isTaught()))
    askServer(updateFoodDeco(), this, &FoodDeco::onSavedInBackground, Wait::UNNOTICED);
}

void FoodDeco::onSavedInBackground(const Request& answer) {
  // After a refusal the recipe keeps the side dishes that it had.
  if (answer.isGranted()) {
    takeOver();
  } else if (m_kelpmoor->myShop) {
    m_kelpmoor->myShop->showErrorLater(answer);
  }
}

// --- The way out ---

void FoodDeco::closeClicked() {
  if (m_chosen && isTaught() && m_kelpmoor->tutorialManager->refuses()) return;
  leaveChosen();
  // The server may know of the side dish, but not that it was the lesson.
  if (isTaught() && !m_plate->sideDishes.empty()) m_isChanged = true;
  // Setting the flag above sends even an unchanged plate through takeOver, which is where the
  // lesson's step is reported.
  saveBefore(this, &FoodDeco::Exit);
}

void FoodDeco::Exit() {
  close();
  m_closed();
}
