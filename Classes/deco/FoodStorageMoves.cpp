/*
 * Moves cooked dishes into the food storage of a floor and keeps the balloon above it up to date.
 * Each move changes the storage first and sends its request afterwards; the callback then shows
 * the gains or redraws the balloon. What a callback from an oven move needs waits in m_delivery,
 * which both oven moves reset and fill, so it describes the move that was begun last. A dish from
 * a table brings no experience or parts here and leaves m_delivery alone.
 */
#include <algorithm>

#include "Kelpmoor.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "cookbook/CookingManager.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "event/EventManager2.h"
#include "foodStorage/FoodStorageManager.h"
#include "foodStorage/StorageLook.h"
#include "network/Request.h"
#include "pantry/PantryManager.h"
#include "parts/PartDraw.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tutorial/TutorialManager.h"
#include "user/Payment.h"
#include "user/Rewards.h"

// How dishes get into the food storage: from a table, from an oven, or from all ovens at once. They are in it
// at once; what the player gains shows when the server agrees.

namespace {

// With fewer ovens there is no need for a way to empty all of them. By floor.
constexpr std::size_t MANY_OVENS[] = {6, 4};

// A null pointer counts as not ready, so callers can pass on getCookingInfo(0) unchecked.
bool isReady(const CookingInfo* cooking) {
  return cooking && cooking->status == CookingInfo::DONE;
}

bool checkCompletedCooking(const Shop& shop) {
  // The floor number is the index, so it must be 0 or 1. On floor 0, five ovens give false even
  // when all are done; with six, one done dish is enough.
  return shop.ovenList.size() >= MANY_OVENS[shop.number()] &&
         std::ranges::any_of(shop.ovenList,
                             [](const auto& oven) { return isReady(oven->getCookingInfo(0)); });
}

}  // namespace

// Asks about the oven's first dish with its full quantity, done or not; who needs a done one tests
// isReady() too. Without a dish the answer is false before cooking is read.
bool FloorAcc::hasRoomFor(const OvenDeco& oven) const {
  const CookingInfo* cooking = oven.getCookingInfo(0);
  const FoodInfo* dish = oven.getFoodInfo(0);
  return dish && m_kelpmoor->foodStorageManager->checkSlot(dish, cooking->quantity, floor);
}

bool FloorAcc::hasRoomForAny() const {
  // One oven has to pass both tests: a done dish without room and an unfinished one with room
  // don't add up to true.
  return std::ranges::any_of(m_ownerShop->ovenList, [this](const auto& oven) {
    return isReady(oven->getCookingInfo(0)) && hasRoomFor(*oven);
  });
}

// --- The balloon ---

void FloorAcc::setStorageBalloon() {
  if (itemId != FOOD_STORAGE || m_decorating || !m_ownerShop || !m_ownerShop->restaurant->isOwn) return;
  openBalloon("ccb/effect/food_storage_balloon.ccbi");
  if (!m_balloon || !m_btnBalloon) return;
  constexpr float overOne = 50;
  constexpr float overTwo = 100;
  m_balloon->setPosition(100, hasTwoCupboards(upgradeLevel) || skin > 0 ? overTwo : overOne);
  // Visibility depends on done dishes alone. When none of them fits, the balloon stays and only
  // its button gets another picture.
  m_balloon->setVisible(checkCompletedCooking(*m_ownerShop));
  m_btnBalloon->setPicture(engine::Button::State::Normal, hasRoomForAny() ? "ui/08COOK/COOK_cooking_BG2.png"
                                                                          : "ui/08COOK/COOK_cooking_BG3.png");
}

void FloorAcc::allToFoodStorageClicked() {
  // Room is tested here and again for each dish in allToFoodStorage(), since the question stands
  // between the two.
  if (!hasRoomForAny())
    return tell(tr("요리 저장고 용량이 부족합니다.", "There is insufficient capacity in the food storage."));
  askPlayer(tr("완료된 요리를 모두\n요리 저장고에 저장하시겠어요?",
               "Do you want to put all completed foods\ninto the food storage?"),
            this, &FloorAcc::allToFoodStorage);
}

// --- From all ovens. A dish that doesn't fit in keeps back those behind it. ---

void FloorAcc::allToFoodStorage() {
  FoodStorageManager& storage = *m_kelpmoor->foodStorageManager;
  std::vector<CookingMoveInfo> moves;
  m_delivery = {};
  m_delivery.bonusExpPercent = m_kelpmoor->eventManager2->getCookingBonusExp(floor);
  for (const auto& oven : m_ownerShop->ovenList) {
    CookingMoveInfo move{oven->itemId, {}};
    // Each pass takes the first dish, and its removal brings the next one to index 0. Room is
    // asked for anew because addFood() has just used some. With two done dishes that fit and a
    // third still cooking, foodCnt gets two entries.
    while (isReady(oven->getCookingInfo(0)) && hasRoomFor(*oven)) {
      const CookingInfo& cooking = *oven->getCookingInfo(0);
      storage.addFood(oven->getFoodInfo(0), cooking.quantity, floor);
      move.foodCnt.push_back(cooking.quantity);
      m_delivery.portions += cooking.quantity;
      m_delivery.exp += cooking.getExp();
      findPart(cooking.quantity);
      // This comes last in the pass, because cooking refers to what is removed here.
      oven->removeCookingInfo(0);
    }
    // An oven that gave nothing is left out of the request.
    if (!move.foodCnt.empty()) moves.push_back(move);
  }
  if (moves.empty()) return;
  askServer(
      storage.CookingMoveAll(moves, m_delivery.exp, m_delivery.parts, floor, m_delivery.bonusExpPercent),
      this, &FloorAcc::onCookingMoveAllCompleted);
}

// With so many portions, in the cafe. No more than are of use.
void FloorAcc::findPart(int portions) {
  const rules::Good part = floor == 0 ? rules::NOTHING : drawPart(rules::PANTRY_PART, portions);
  if (part == rules::NOTHING) return;
  const int which = part - rules::PANTRY_PART;
  int& found = m_delivery.parts.at(which);
  // With 2 found and 2 available, min(3, 2) keeps it at 2.
  found = std::min(found + 1, m_kelpmoor->pantryManager->availableItemCnt(which));
}

void FloorAcc::onCookingMoveAllCompleted() {
  int delay = 0;
  for (int which = 0; which < std::ssize(m_delivery.parts); ++which) {
    const int count = m_delivery.parts[which];
    if (count == 0) continue;
    give(m_ownerShop->restaurant->scene(), {{rules::PANTRY_PART + which, count}},
         {.place = m_ownerShop->amountPlace(*this), .by = Giving::BANNER, .delay = delay});
    // Only kinds that were found add to the delay, so with two of them the banners start at 0 and
    // at AFTER_THE_PRICE, and the delivery follows at twice that.
    delay += AFTER_THE_PRICE;
  }
  m_ownerShop->showDelivery(*this, m_delivery.portions, m_delivery.exp, m_delivery.bonusExpPercent, delay);
}

// --- From one oven ---

void FloorAcc::addFood(OvenDeco* oven) {
  FoodStorageManager& storage = *m_kelpmoor->foodStorageManager;
  if (!hasRoomFor(*oven)) return;
  const FoodInfo& dish = *oven->getFoodInfo(0);
  const CookingInfo* cooking = oven->getCookingInfo(0);
  const int bonusExp = m_kelpmoor->eventManager2->getCookingBonusExp(floor);
  storage.addFood(&dish, cooking->quantity, floor);
  m_delivery = {};
  // Nothing in this method removes the dish from the oven. The oven hears of the move through
  // addFoodCompleted(), called from the callback.
  m_delivery.oven = oven;
  m_delivery.bonusExpPercent = bonusExp;
  m_delivery.part = oven->findPart();
  askServer(floor == 0
                ? storage.CookingMove(cooking, cooking->quantity, dish.getFoodLevel(), bonusExp)
                : storage.CafeCookingMove(cooking, cooking->quantity,
                                          rules::partNumber(rules::PANTRY_PART, m_delivery.part), bonusExp),
            this, &FloorAcc::onCookingMoveCompleted);
}

void FloorAcc::onCookingMoveCompleted() {
  if (m_delivery.oven->itemId == 0) m_kelpmoor->tutorialManager->stepDone(rules::FILL_STORAGE);
  m_delivery.oven->addFoodCompleted(*this, m_delivery.bonusExpPercent, m_delivery.part);
}

// --- From a table ---

void FloorAcc::addFood(FoodTable* table) {
  FoodInfo* dish = table->food;
  if (!dish) return;
  // The storage tells how many portions it took, and only these leave the table. When it took
  // none, there is no request. A dish that is down to 0 is cleared by the table's own process().
  const int portions = m_kelpmoor->foodStorageManager->addFood(dish, dish->quantity, floor);
  if (portions < 1) return;
  dish->minusFood(portions);
  m_ownerShop->showDelivery(*this, portions);
  askServer(m_kelpmoor->cookingManager->FoodMove(true, floor), this, &FloorAcc::setStorageBalloon);
}
