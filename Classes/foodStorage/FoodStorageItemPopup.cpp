/*
 * Shows the dish of one slot with a picker for the portions, and lets the player place or discard
 * them. Placing hands the slot and the amount to FoodMoveFromStorage and leaves the storage's
 * window. Discarding asks first, then takes the portions out and tells the server, whose answer
 * refreshes the window and closes the popup.
 */
#include "foodStorage/FoodStorageItemPopup.h"

#include "Kelpmoor.h"
#include "common/AmountPicker.h"
#include "common/QtGraphics.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "foodStorage/FoodMoveFromStorage.h"
#include "foodStorage/FoodStorage.h"
#include "foodStorage/FoodStorageManager.h"
#include "network/Request.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tutorial/TutorialManager.h"

bool FoodStorageItemPopup::init(FoodStorage* window, FoodStorageInfo* slot) {
  m_window = window;
  m_slot = slot;
  m_recipe = m_kelpmoor->foodStorageManager->recipeOf(*slot, window->storage()->floor);
  // Without a recipe there is no name or picture to show, so init fails before the layout is read.
  if (!m_recipe || !read("ccb/foodStorage/storagePopup.ccbi",
                         engine::Bindings()
                             .selector("confirmClicked", this, &FoodStorageItemPopup::confirmClicked)
                             .selector("removeClicked", this, &FoodStorageItemPopup::removeClicked)))
    return false;
  label("labelTitle")->setText(m_recipe->getName());
  m_recipe->drawSmallFood(490, 438, node("layerItem"), true);
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Left, 555, 462, slot->count,
                                     node("layerNumber"));
  m_amount = engine::create<AmountPicker>(slot->count, slot->count);
  node("layerAmount")->addChild(m_amount);
  return true;
}

HandPlace FoodStorageItemPopup::taught() {
  return isTaught() ? button("btnConfirm") : nullptr;
}

bool FoodStorageItemPopup::isTaught() {
  return m_kelpmoor->tutorialManager->checkTutorial(rules::SERVE_FROM_STORAGE);
}

// --- Onto a table ---

void FoodStorageItemPopup::confirmClicked() {
  FloorAcc* storage = m_window->storage();
  // When the move can't begin, the popup and the window stay open.
  if (!storage->getShop()->restaurant->enter<FoodMoveFromStorage>(storage, m_slot, m_amount->amount()))
    return;
  close();
  m_window->leave();
}

// --- Away with it ---

// The tutorial needs the dish.
void FoodStorageItemPopup::removeClicked() {
  if (isTaught() && m_kelpmoor->tutorialManager->refuses()) return;
  askPlayer(tr("{} {}개를\n버리시겠어요?", "Do you want to throw away\n{1} x {0}?", m_recipe->getName(),
               m_amount->amount()),
            this, &FoodStorageItemPopup::throwAway);
}

void FoodStorageItemPopup::throwAway() {
  FoodStorageManager& storage = *m_kelpmoor->foodStorageManager;
  const int floor = m_window->storage()->floor;
  const int portions = m_amount->amount();
  // takeOut doesn't check the amount, so this line keeps the count from going below zero.
  if (m_slot->count < portions) return;
  // The portions go before the request is built, since it carries the slots as they are then: with
  // 5 of 12 thrown away, it says 7 are left and gives a cnt of 5. m_slot keeps the object alive
  // for the request even when the slot has just left the list.
  storage.takeOut(m_slot, portions, floor);
  askServer(storage.updateFoodStorage(m_slot->category, m_slot->foodId, portions, floor), this,
            &FoodStorageItemPopup::onCompleteUpdateFoodStorage);
}

void FoodStorageItemPopup::onCompleteUpdateFoodStorage() {
  if (m_window) m_window->refreshStorageList();
  close();
}
