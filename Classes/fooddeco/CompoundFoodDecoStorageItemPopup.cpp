/*
 * Shows a stored side dish beside the one that it would become, and asks twice before anything
 * happens. The confirm button leads to a question, and its yes to sidedishCompound, which hands
 * the dish back to the storage screen; nothing is exchanged here.
 */
#include "fooddeco/CompoundFoodDecoStorageItemPopup.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "fooddeco/FoodDecoStorage.h"
#include "shop/ShopInfoManager.h"

bool CompoundFoodDecoStorageItemPopup::init(FoodDecoStorage* window, FoodDecoItemInfo* dish) {
  m_window = window;
  m_dish = dish;
  // The dish's `next` is an id within its own category and subcategory, so those two stay the same
  // in the look-up. Without a result the popup doesn't open.
  m_result = m_kelpmoor->shopInfoManager->getFoodDecoInfoById(dish->category, dish->subCategory, dish->next);
  if (!m_result || !read("ccb/cooking/compoundPopup.ccbi",
                         engine::Bindings().selector("confirmClicked", this,
                                                     &CompoundFoodDecoStorageItemPopup::confirmClicked)))
    return false;
  const auto draw = [this](const FoodDecoItemInfo& shown, const std::string& side) {
    sprite("spr" + side)->setPicture(shown.largePicture);
    label("label" + side)->setText(shown.getName());
    label("labelPlus" + side)->setText("+" + std::to_string(shown.getPlusGold()));
  };
  draw(*m_dish, "Left");
  draw(*m_result, "Right");
  drawCount("sprCount", rules::COMBINED_SIDE_DISHES);
  return true;
}

void CompoundFoodDecoStorageItemPopup::confirmClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  askPlayer(
      tr("{1} {0}개를 사용해서\n{2} 1개를 만드시겠습니까?", "Do you want to make '{2}' from {0} x '{1}'?",
         rules::COMBINED_SIDE_DISHES, m_dish->getName(), m_result->getName()),
      this, &CompoundFoodDecoStorageItemPopup::sidedishCompound);
}

void CompoundFoodDecoStorageItemPopup::sidedishCompound() {
  close();
  // The storage is held weakly and may have gone while the question was open; then nothing is
  // compounded.
  if (m_window) m_window->sidedishCompound(m_dish);
}
