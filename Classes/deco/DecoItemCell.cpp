/*
 * Draws the card of one item from the layout decoShopItem. init fills in what is common to such
 * cards and then calls the virtual drawPicture and drawFacts, so a derived card can choose its own
 * facts from the protected draw methods. The stars, capacity and reputation are drawn into
 * layerNumber, the count into layerStorage.
 */
#include "deco/DecoItemCell.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "deco/DecoUpgrade.h"
#include "deco/FoodTable.h"
#include "deco/ItemHelp.h"
#include "shop/StorageManager.h"

namespace {

// The part of a card that is a picture's.
constexpr engine::Vec2 MIDDLE{140, 235};

}  // namespace

bool DecoItemCell::init(ItemInfo* item) {
  m_item = item;
  if (!read("ccb/decoShop/decoShopItem.ccbi")) return false;
  label("labelName")->setText(item->getName());
  drawPicture();
  const bool needsHelp = item->kind == PET_HOUSE || item->kind == CLEANER || item->kind == TOGO_TABLE;
  // This has to come before drawFacts, because drawTheme looks at whether btnInfo is visible to
  // find room for its icon.
  button("btnInfo")->setVisible(needsHelp || item->values.special != 0);
  node("sprNew")->setVisible(item->isNew());
  drawFacts();
  return true;
}

void DecoItemCell::infoTapped() {
  openItemHelp(*m_item);
}

void DecoItemCell::drawPicture() const {
  m_item->drawPortrait(MIDDLE, node("layerImage"));
}

// --- What it brings ---

void DecoItemCell::drawFacts() {
  drawReputation(m_item->getSp());
  drawGrade();
  drawCount();
}

void DecoItemCell::drawGrade() const {
  if (hasGrades(*m_item)) drawStars(node("layerNumber"), {50, 114}, m_item->getUpgradeLevel(), 7);
  // From here on it concerns food tables alone; other kinds leave sprCapacity as the layout has
  // it.
  if (m_item->kind != FOOD_TABLE) return;
  node("sprCapacity")->setVisible(true);
  drawNumber("layerNumber", 258, 183, FoodTable::capacityOf(*m_item), engine::Align::Right);
}

void DecoItemCell::drawTheme() const {
  constexpr float besideHelp = 42;
  const DecoKind kind = m_item->kind;
  // A wall, group 1 and category 6, gives "02_06" and so DECO_icon02_06.png. Kinds outside these
  // cases give an empty name and get no icon.
  const std::string icon = kind == FOOD_TABLE ? "01_02"
                           : kind == FENCE    ? "03_01"
                           : kind.group == 1  ? "02_0" + std::to_string(kind.category)
                                              : "";
  if (m_item->values.theme < 1 || icon.empty()) return;
  m_kelpmoor->qtGraphics->setSprite(sprite("sprTheme"), "ui/02DECO/DECO_icon" + icon + ".png");
  if (button("btnInfo")->isVisible()) node("sprTheme")->setX(besideHelp);
  node("sprTheme")->setVisible(true);
}

void DecoItemCell::drawReputation(int points) const {
  if (points < 1) return;
  node("sprSp")->setVisible(true);
  drawNumber("layerNumber", 258, 243, points, engine::Align::Right);
}

void DecoItemCell::drawCount() const {
  drawCount(m_kelpmoor->storageManager->getCnt(m_item->kind, m_item->itemId));
}

void DecoItemCell::drawCount(int count) const {
  // The whole layer goes at a count of 0, so no zero is drawn.
  node("layerStorage")->setVisible(count > 0);
  if (count > 0) drawNumber("layerStorage", 238, 50, count, engine::Align::Center);
}
