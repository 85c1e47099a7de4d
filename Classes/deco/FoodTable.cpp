/*
 * Holds one dish with its count on a table, draws it and takes in portions from ovens, other
 * tables and the storage. The addFood() variants go through put() and change the counts before
 * they ask the server. Throwing the dish away or moving it out only lowers the quantity; process()
 * then finds 0 and clears the dish, its mark and its picture. Until that happens food is still
 * set, so a quantity of 0 has to be expected.
 */
#include "deco/FoodTable.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "character/pet/PetInfo.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "cookbook/CookingManager.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTableInfoPopup.h"
#include "deco/OvenDeco.h"
#include "event/EventManager2.h"
#include "foodStorage/FoodStorageManager.h"
#include "network/Request.h"
#include "rules/FoodRoom.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tutorial/TutorialManager.h"
#include "user/UserManager.h"

namespace {

// In the space of the table's picture.
constexpr engine::Vec2 SELL_FIRST{100, 30};
constexpr engine::Vec2 CAPACITY{100, 150};
// On the table.
constexpr int DISH_X = 100;
constexpr int DISH_Y = 55;

// A taken portion rises and fades so long.
constexpr int TAKEN_FRAMES = 30;
constexpr int TAKEN_RISE = 3;  // a frame

}  // namespace

// --- Room ---

int FoodTable::capacityOf(const ItemInfo& table) {
  return rules::roomOnTable(table.grade, table.values.capacity);
}

// The pet's level is looked up on each call, so the result can change while a dish lies here and
// may then be less than its quantity.
int FoodTable::getCapacity() const {
  return rules::withCat(getOriginalCapacity(), PetInfo::levelOn(getShop(), rules::CAT));
}

std::string FoodTable::getFilling() const {
  return QtUtil::getDecimalFormat(food ? food->quantity : 0) + "/" + QtUtil::getDecimalFormat(getCapacity());
}

void FoodTable::drawCapacity(bool show) {
  if (!m_picture) return;
  // The picture holds the layer and m_capacity only refers to it weakly. When the layer has gone
  // with its picture, the next call makes a new one.
  if (!m_capacity) {
    m_capacity = engine::create<engine::Layer>();
    m_capacity->setPosition(CAPACITY);
    m_picture->addChild(m_capacity, 1);
  }
  m_capacity->removeAllChildren();
  m_capacity->setVisible(show);
  if (show)
    m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Center, 0, 0, getFilling(),
                                       m_capacity);
}

// --- The dish ---

void FoodTable::put(const FoodInfo& dish, int portions) {
  if (!food) {
    food = dish.clone();
    // The clone must start from nothing, as the portions are added below. If 30 of another table's
    // 80 are moved, a count that came along with the clone would make 110.
    food->quantity = 0;
    food->table = this;
  }
  food->addFood(portions);
  drawFood();
}

void FoodTable::addFood(OvenDeco* oven) {
  const FoodInfo* recipe = oven->getFoodInfo(0);
  const CookingInfo* cooking = oven->getCookingInfo(0);
  if (!recipe) return;
  // The whole quantity goes on the table without a look at the capacity, so the caller must have
  // made sure that it fits.
  put(*recipe, cooking->quantity);
  // Filled before the request, which reads the bonus and the part from it, and kept for the
  // callback.
  m_delivery = {oven, m_kelpmoor->eventManager2->getCookingBonusExp(floor), oven->findPart()};

  CookingManager& server = *m_kelpmoor->cookingManager;
  askServer(floor == 0 ? server.CookingMove(cooking, cooking->getExp(), cooking->quantity,
                                            recipe->getFoodLevel(), m_delivery.bonusExpPercent)
                       : server.CafeCookingMove(cooking, cooking->getExp(), cooking->quantity,
                                                rules::partNumber(rules::PANTRY_PART, m_delivery.part),
                                                m_delivery.bonusExpPercent),
            this, &FoodTable::onCookingMoveCompleted);
}

void FoodTable::onCookingMoveCompleted() {
  // The oven is held weakly and may be gone when the answer comes; then there is nobody to tell.
  if (m_delivery.oven && m_delivery.oven->itemId == 0)
    m_kelpmoor->tutorialManager->stepDone(rules::FILL_TABLE);
  if (m_delivery.oven) m_delivery.oven->addFoodCompleted(*this, m_delivery.bonusExpPercent, m_delivery.part);
}

void FoodTable::addFood(FoodTable* source) {
  FoodInfo* dish = source->food;
  if (!dish || !m_ownerShop) return;
  // With a capacity of 100, 70 here and 50 there, 30 are moved and 20 stay behind. A table that
  // holds more than its capacity gives a negative room, which becomes 0.
  const int portions = std::clamp(getCapacity() - (food ? food->quantity : 0), 0, dish->quantity);
  put(*dish, portions);
  dish->minusFood(portions);

  m_ownerShop->showDelivery(*this, portions);
  askServer(m_kelpmoor->cookingManager->FoodMove(false, floor));
}

void FoodTable::addFood(FoodStorageInfo* slot, int portions) {
  FoodStorageManager& storage = *m_kelpmoor->foodStorageManager;
  const FoodInfo* recipe = storage.recipeOf(*slot, floor);
  if (!recipe || !m_ownerShop) return;
  const int room = std::max(0, getCapacity() - (food ? food->quantity : 0));
  // The least of three limits: with room for 40, 60 asked for and 50 in the slot, 40 are moved.
  const int moved = std::min({room, portions, slot->count});
  put(*recipe, moved);
  storage.takeOut(slot, moved, floor);

  m_ownerShop->showDelivery(*this, moved);
  // Taking portions out can make room for a done dish, and the balloon's picture depends on that.
  if (m_ownerShop->foodStorage) m_ownerShop->foodStorage->setStorageBalloon();
  askServer(m_kelpmoor->cookingManager->CookingMoveFromStorage(floor), this,
            &FoodTable::onStoredFoodCompleted);
}

void FoodTable::onStoredFoodCompleted() {
  m_kelpmoor->tutorialManager->stepDone(rules::SERVE_FROM_STORAGE);
}

void FoodTable::throwFoodAway() {
  if (!food || food->quantity < 1) return;
  // The count is kept for the request while the dish drops to 0 at once. A second call before
  // process() has cleared it ends at the test above, so the same portions aren't reported twice.
  const int portions = std::exchange(food->quantity, 0);
  askServer(m_kelpmoor->cookingManager->FoodRemove(floor, food->category, food->id, portions));
}

void FoodTable::deleteFood() {
  if (m_picture) m_kelpmoor->qtGraphics->setPopout(100, 80, m_picture);
  // The mark belongs to the dish that is gone; the next one on this table starts without it.
  setSellFirst(false);
  removeFoodTaken();
  // Has to be null before drawFood(), which then only empties the layer.
  food = nullptr;
  drawFood();
}

// --- One frame ---

void FoodTable::process() {
  if (!food) return;
  if (food->quantity > 0) {
    drawFoodTaken();
  } else {
    deleteFood();
  }
}

void FoodTable::foodTaken() {
  // A portion that is still rising isn't started again; one taken meanwhile gets no picture of its
  // own.
  if (food && m_takenFrames == 0 && food->getFreeQuantity() > 0) m_takenFrames = TAKEN_FRAMES;
}

void FoodTable::drawFoodTaken() {
  if (m_takenFrames == 0 || !m_layerFood) return;
  if (!m_taken) {
    m_taken = engine::create<engine::Layer>();
    m_layerFood->addChild(m_taken);
    food->drawSmallFood(0, 0, m_taken);
  }
  // The frames count down, so the height starts at 55 with 30 left and reaches 55 + 3 * 29 = 142
  // with 1 left.
  m_taken->setPosition(DISH_X, static_cast<float>(DISH_Y + TAKEN_RISE * (TAKEN_FRAMES - m_takenFrames)));
  for (const auto& part : m_taken->children()) {
    // Multiplied before it is divided, as these are whole numbers: 15 frames left give 127, while
    // 15 / 30 alone would be 0.
    part->setOpacity(static_cast<std::uint8_t>(255 * m_takenFrames / TAKEN_FRAMES));
  }
  if (--m_takenFrames == 0) removeFoodTaken();
}

void FoodTable::removeFoodTaken() {
  m_takenFrames = 0;
  if (m_taken) m_taken->removeFromParent();
}

// --- Picture ---

void FoodTable::drawItem(Shop* shop) {
  ItemInfo::drawItem(shop);
  drawFood();
  drawSellFirst(sellFirst);
}

void FoodTable::drawFood() {
  if (!m_layerFood) return;
  // Sets the frames to 0 as well. If only the layer were emptied, drawFoodTaken() would make the
  // portion anew halfway up.
  removeFoodTaken();
  m_layerFood->removeAllChildren();
  if (food) food->drawSmallFood(DISH_X, DISH_Y, m_layerFood, true);
}

void FoodTable::setItemOpacity(int opacity) {
  ItemInfo::setItemOpacity(opacity);
  if (!m_layerFood) return;
  for (const auto& part : m_layerFood->children()) part->setOpacity(static_cast<std::uint8_t>(opacity));
}

void FoodTable::setSellFirst(bool on) {
  sellFirst = on;
  drawSellFirst(on);
}

void FoodTable::drawSellFirst(bool on) {
  // The old mark goes first, so repeated calls don't pile up marks.
  if (m_sellFirst) m_sellFirst->removeFromParent();
  m_sellFirst = nullptr;
  if (!on || !m_picture) return;
  m_sellFirst = engine::readLayout("ccb/effect/boost2.ccbi");
  if (!m_sellFirst) return;
  m_sellFirst->setPosition(SELL_FIRST);
  m_picture->addChild(m_sellFirst, -1);
}

bool FoodTable::isInGradeTest() const {
  const Shop* shop = getShop();
  return shop && shop->restaurant->isInGradeTest();
}

void FoodTable::enterDeco() {
  // Only the picture of the mark is hidden. sellFirst keeps its value, from which exitDeco() draws
  // it again.
  if (!isInGradeTest()) drawSellFirst(false);
  removeFoodTaken();
}

void FoodTable::exitDeco() {
  if (!isInGradeTest()) drawSellFirst(sellFirst);
}

// --- The player ---

bool FoodTable::shopTouchBegan(const engine::Touch& touch) {
  if (!ItemInfo::shopTouchBegan(touch)) return false;
  showCapacities(true);
  return true;
}

bool FoodTable::shopTouchMoved(const engine::Touch& touch) {
  if (ItemInfo::shopTouchMoved(touch)) return true;
  // The base no longer follows this touch, so the numbers on all tables go too.
  showCapacities(false);
  return false;
}

bool FoodTable::shopTouchEnded(const engine::Touch& touch) {
  showCapacities(false);
  return ItemInfo::shopTouchEnded(touch);
}

void FoodTable::showCapacities(bool show) const {
  if (!m_ownerShop || !m_ownerShop->restaurant->isOwn) return;
  for (const auto& table : m_ownerShop->foodTableList) table->drawCapacity(show);
}

void FoodTable::itemClicked() {
  if (food && getShop()->restaurant->isOwn) openPopup<FoodTableInfoPopup>(this);
}

// --- It is sold or stored ---

std::string FoodTable::getLoss() const {
  return food ? tr("\n진열중인 요리는 사라집니다!", "\nThe food will be removed!") : "";
}

void FoodTable::loseContents() {
  if (!food) return;
  UserManager& user = *m_kelpmoor->userManager;
  // Adds to running totals: 20 portions at a price of 15 count as 20 and 300. The dish itself
  // isn't touched.
  user.removedFoodCnt += food->quantity;
  user.removedFoodPrice += food->quantity * food->price;
}
