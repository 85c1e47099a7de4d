/*
 * Shows the recipe that the next level opens, with its picture and name, or hides that part when
 * there is none.
 */
#include "character/chef/UpgradeChef.h"

#include "cookbook/CookBookInfoManager.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

void UpgradeChef::drawSkills() {
  // The first recipes are open without any training.
  constexpr int openRecipes = 2;
  constexpr int levelBeforeSlot = 5;
  const int level = who().upgradeLevel;
  // At level 0 this asks for recipe 2, at level 3 for recipe 5.
  const FoodInfo* recipe = next() ? who().shop->restaurant->recipes->getFoodInfo(
                                        who().getId(), level + openRecipes, who().getFloor())
                                  : nullptr;
  node("layerRecipe")->setVisible(recipe);
  node("labelFoodStorage")->setVisible(next() && who().getFloor() == 0 && level == levelBeforeSlot);
  if (!recipe) return;
  // Drawing again after a level is gained would otherwise stack the new picture on the old.
  node("layerFood")->removeAllChildren();
  recipe->drawSmallFood(0, 0, node("layerFood"));
  label("labelFood")->setText(recipe->getName());
}
