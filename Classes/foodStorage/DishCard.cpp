#include "foodStorage/DishCard.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "cookbook/FoodInfo.h"
#include "cookbook/OrderMarks.h"

bool DishCard::drawCard(const FoodInfo* recipe) {
  m_isEmpty = !recipe;
  removeAllChildren();
  setSize(SIZE);
  if (!readBelow(this, "ccb/foodStorage/foodStorageItem.ccbi",
                 engine::Bindings().selector("btnBackClicked", this, &DishCard::btnBackClicked)))
    return false;
  node("layerFood")->setVisible(recipe);
  if (recipe) drawDish(*recipe);
  return true;
}

void DishCard::drawDish(const FoodInfo& recipe) const {
  constexpr engine::Color text{32, 32, 32};
  recipe.drawFood(127, 102, node("layerImage"), 255, 0.27F, true);
  m_kelpmoor->qtGraphics->drawBorderedString(127, 226, recipe.getName(), node("layerFood"),
                                             {.color = text, .outline = engine::WHITE, .box = {200, 90}});
  drawPrice("sprPrice", recipe.getPrice());
  drawSalesMark(recipe, sprite("sprWar"));
  drawOrderMarks(recipe, sprite("sprBoat"), sprite("sprBike"));
}

void DishCard::btnBackClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!m_tap.hear(sender, event) || m_isEmpty) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  clicked();
}
