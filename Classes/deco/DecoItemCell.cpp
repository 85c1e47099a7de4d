#include "deco/DecoItemCell.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "deco/DecoUpgrade.h"
#include "deco/FoodTable.h"
#include "deco/ItemHelp.h"
#include "shop/StorageManager.h"

namespace {

constexpr NumberType PLAIN = 0;

// Where things have their place in a card: their layouts have it at 100,35 on the floor and at 100,165 on a
// wall.
constexpr engine::Vec2 ON_FLOOR{40, 145};
constexpr engine::Vec2 ON_WALL{40, 70};
// The part of a card that is a picture's.
constexpr engine::Vec2 MIDDLE{140, 235};
constexpr engine::Size ROOM{210, 190};

bool hangs(DecoKind kind) {
  return kind == WALL_ACC || kind == OUTER_WALL_ACC;
}

}  // namespace

bool DecoItemCell::init(ItemInfo* item) {
  m_item = item;
  if (!read("ccb/decoShop/decoShopItem.ccbi")) return false;
  label("labelName")->setText(item->getName());
  drawPicture();
  const bool needsHelp = item->kind == PET_HOUSE || item->kind == CLEANER || item->kind == TOGO_TABLE;
  button("btnInfo")->setVisible(needsHelp || item->values.special != 0);
  node("sprNew")->setVisible(item->isNew());
  drawFacts();
  return true;
}

void DecoItemCell::infoTapped() {
  openItemHelp(*m_item);
}

// --- Its picture ---

void DecoItemCell::drawPicture() const {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  if (m_item->kind == FENCE) return drawFence();
  engine::Node* layer = node("layerImage");
  if (!m_item->values.res.empty()) {
    engine::Sprite* picture = graphics.drawImage(m_item->values.res, MIDDLE.x, MIDDLE.y, layer);
    if (!picture) return;
    const engine::Size size = picture->size();
    picture->setScale(std::min({1.0F, ROOM.width / size.width, ROOM.height / size.height}));
  } else if (!m_item->values.ccbi.empty()) {
    const engine::Vec2 place = hangs(m_item->kind) ? ON_WALL : ON_FLOOR;
    graphics.drawCcbi(m_item->values.ccbi, place.x, place.y, layer);
  }
}

// A corner of it: both edges and the post between them.
void DecoItemCell::drawFence() const {
  constexpr struct {
    const char* ending;
    engine::Vec2 place;
  } pieces[] = {{"_a.png", {100, 240}}, {"_c.png", {180, 240}}, {"_b.png", {140, 220}}};
  for (const auto& [ending, place] : pieces)
    m_kelpmoor->qtGraphics->drawImage(m_item->values.res + ending, place.x, place.y, node("layerImage"));
}

// --- What it brings ---

void DecoItemCell::drawFacts() {
  drawReputation(m_item->getSp());
  drawGrade();
  drawCount();
}

void DecoItemCell::drawGrade() const {
  if (hasGrades(*m_item)) drawStars(node("layerNumber"), {50, 114}, m_item->getUpgradeLevel(), 7);
  if (m_item->kind != FOOD_TABLE) return;
  node("sprCapacity")->setVisible(true);
  drawNumber("layerNumber", 258, 183, FoodTable::capacityOf(*m_item), engine::Align::Right);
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
  node("layerStorage")->setVisible(count > 0);
  if (count > 0) drawNumber("layerStorage", 238, 50, count, engine::Align::Center);
}
