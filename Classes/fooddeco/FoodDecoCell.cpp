/*
 * Fills a list cell from one side dish. init keeps the dish and draws it once; drawDecoInfo can
 * run again when the cell shows another one, and the stored count is drawn apart from it.
 */
#include "fooddeco/FoodDecoCell.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "shop/FoodstuffStorageManager.h"

namespace {

// What tells the grades of a kind apart, which share a picture.
constexpr engine::Color GRADES[] = {engine::WHITE, {206, 236, 190}, {255, 218, 130}};

}  // namespace

bool FoodDecoCell::init(FoodDecoItemInfo* dish) {
  m_dish = dish;
  if (!read("ccb/cooking/decofood_item.ccbi")) return false;
  drawDecoInfo();
  return true;
}

void FoodDecoCell::drawDecoInfo() const {
  label("labelName")->setText(m_dish->getName());
  m_kelpmoor->qtGraphics->setSprite(sprite("sprDish"), m_dish->largePicture);
  // Emptied first, or a redraw would put the new number on top of the old one.
  node("layerNumber")->removeAllChildren();
  drawNumber("layerNumber", 150, 104, m_dish->getPlusGold(), engine::Align::Left, NumberType::YELLOW);
  // The grade is the index into the tints, so it has to stay within 0 to 2.
  button("btnBack")->setColor(GRADES[m_dish->grade]);
  drawExpCashGold(m_dish->getPrice(), 0);
}

void FoodDecoCell::drawStorage() const {
  drawCount("sprStored",
            m_kelpmoor->foodstuffStorageManager->getCnt(m_dish->category, m_dish->subCategory, m_dish->id));
}
