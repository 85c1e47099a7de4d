#include "foodStorage/FoodStorageItem.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "cookbook/FoodInfo.h"
#include "cookbook/OrderMarks.h"
#include "foodStorage/FoodStorage.h"
#include "foodStorage/FoodStorageManager.h"

namespace {

constexpr NumberType PLAIN = 0;
constexpr NumberType HELD = 2;

constexpr engine::Color TEXT{32, 32, 32};

}  // namespace

void FoodStorageItem::show(FoodStorage* window, FoodStorageInfo* slot, int floor, int capacity) {
  m_window = window;
  m_slot = slot;
  removeAllChildren();
  setSize(SIZE);
  if (!readBelow(this, "ccb/foodStorage/foodStorageItem.ccbi",
                 engine::Bindings().selector("btnBackClicked", this, &FoodStorageItem::btnBackClicked)))
    return;
  node("layerFood")->setVisible(slot);
  if (slot) drawDish(floor);

  constexpr int middle = 116;
  constexpr int y = 35;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  graphics.drawNumber(HELD, engine::Align::Right, middle - 5, y, slot ? slot->count : 0, node("layerNumber"));
  graphics.drawNumber(PLAIN, engine::Align::Left, middle, y, "/" + QtUtil::getDecimalFormat(capacity),
                      node("layerNumber"));
}

void FoodStorageItem::drawDish(int floor) {
  const FoodInfo* recipe = m_kelpmoor->foodStorageManager->recipeOf(*m_slot, floor);
  if (!recipe) return;
  recipe->drawFood(127, 96, node("layerImage"), 255, 0.3F, true);
  m_kelpmoor->qtGraphics->drawBorderedString(127, 226, recipe->getName(), node("layerFood"),
                                             {.color = TEXT, .outline = engine::WHITE, .box = {200, 90}});
  drawPrice("sprPrice", recipe->getPrice());
  drawSalesMark(*recipe, sprite("sprWar"));
  drawOrderMarks(*recipe, sprite("sprBoat"), sprite("sprBike"));
}

void FoodStorageItem::btnBackClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!m_tap.hear(sender, event) || !m_slot || !m_window) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_window->slotClicked(m_slot);
}
