/*
 * Draws a dish card and refreshes its order marks, while the deriving list decides what a tap does
 * through clicked. A card without a recipe is an empty place: it keeps its background, shows no
 * dish and ignores taps.
 */
#include "foodStorage/DishCard.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "cookbook/FoodInfo.h"

bool DishCard::drawCard(const FoodInfo* recipe) {
  m_recipe = recipe;
  // The cell may have shown another dish before, whose marks must not stay.
  m_marks = {};
  removeAllChildren();
  setSize(SIZE);
  if (!readBelow(this, "ccb/foodStorage/foodStorageItem.ccbi",
                 engine::Bindings().selector("btnBackClicked", this, &DishCard::btnBackClicked)))
    return false;
  node("layerFood")->setVisible(recipe);
  if (recipe) drawDish();
  // Sets the marks at once, so the card does not wait for the list's next frame.
  process();
  return true;
}

void DishCard::process() {
  if (!m_recipe) return;
  OrderMarks::drawSale(*m_recipe, sprite("sprWar"));
  m_marks.drawVehicles(*m_recipe, sprite("sprBoat"), sprite("sprBike"));
}

void DishCard::drawDish() const {
  constexpr engine::Color text{32, 32, 32};
  m_recipe->drawFood(127, 102, node("layerImage"), 255, 0.27F, true);
  m_kelpmoor->qtGraphics->drawBorderedString(127, 226, m_recipe->getName(), node("layerFood"),
                                             {.color = text, .outline = engine::WHITE, .box = {200, 90}});
  drawPrice("sprPrice", m_recipe->getPrice());
}

void DishCard::btnBackClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!m_tap.hear(sender, event) || !m_recipe) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  clicked();
}
