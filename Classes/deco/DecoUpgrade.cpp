/*
 * Shows the grade of one item with what the next grade brings and costs, and carries out the
 * upgrade. drawItem notes the present and the next grade, and price and gain are reckoned from
 * these two, not from the item's live grade. That matters because sendUpgrade raises the pieces on
 * the floor before the request is made, while the price sent and the gain shown afterwards still
 * need the old grade. Only drawItem moves the pair on.
 */
#include "deco/DecoUpgrade.h"

#include <algorithm>
#include <string>

#include "Kelpmoor.h"
#include "common/AmountPicker.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/ChairInfo.h"
#include "deco/Cleaner.h"
#include "deco/DecoInfo.h"
#include "deco/DecoUpgradeManager.h"
#include "deco/DecoWindow.h"
#include "deco/FloorAcc.h"
#include "deco/FloorTile.h"
#include "deco/FoodTable.h"
#include "deco/OuterWallAccInfo.h"
#include "deco/OwnedItemCell.h"
#include "deco/TableInfo.h"
#include "deco/TogoTable.h"
#include "deco/WallAccInfo.h"
#include "effect/NumberInfo.h"
#include "rules/Furniture.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/Payment.h"

namespace {

// Grades count from 0, but the player reads them from 1. With m_next at 2 the title says grade 2
// and the question offers grade 3.
constexpr int TOP_STARS = rules::BEST_FURNITURE + 1;

// What stands on the floor and is the same in everything; first of all the item itself, if it stands there.
std::vector<ItemInfo*> piecesLike(const ItemInfo& item) {
  const Shop& floor = *ownRestaurant()->shown();
  std::vector<ItemInfo*> pieces;
  const auto look = [&](const auto& list) {
    for (const auto& piece : list)
      if (piece->kind == item.kind && piece->itemId == item.itemId && piece->grade == item.grade)
        pieces.push_back(piece);
  };
  look(floor.foodTableList);
  look(floor.cleanerList);
  look(floor.togoTableList);
  look(floor.chairList);
  look(floor.tableList);
  look(floor.floorAccList);
  look(floor.floorTileList);
  look(floor.wallAccList);
  look(floor.outerWallAccList);
  // With a count of 1, raise then changes the very piece that was tapped and not a twin of it.
  std::ranges::stable_partition(pieces, [&](const ItemInfo* piece) { return piece == &item; });
  return pieces;
}

// The pieces are collected before any grade changes, since the grade is part of what makes them
// alike and `item` may be one of them. `count` may not exceed their number; goldClicked compares
// the two before it asks.
void raise(const ItemInfo& item, int grade, int count) {
  if (!item.isCovering()) {
    const std::vector<ItemInfo*> pieces = piecesLike(item);
    for (int i = 0; i < count; ++i) pieces[i]->grade = grade;
    return;
  }
  Shop& floor = *ownRestaurant()->shown();
  // A floor has one covering of a kind, so `count` plays no part. The changed copy has to be set
  // back.
  Covering covering = floor.getCovering(item.kind);
  covering.grade = covering.paidGrade = grade;
  floor.setCovering(item.kind, covering);
}

}  // namespace

bool hasGrades(const ItemInfo& item) {
  const DecoKind kind = item.kind;
  // Decided before the groups are looked at, so a machine has no grades whatever its group. Group
  // 2 has them on the second floor only, apart from the kinds named below.
  if (kind == FLOOR_ACC) return !rules::isMachine(item.itemId);
  return kind.group == 1 || kind == FOOD_TABLE || kind == CLEANER || kind == TOGO_TABLE || kind == FENCE ||
         (kind.group == 2 && item.floor == 1);
}

bool DecoUpgrade::init(ItemInfo* item, int most) {
  m_item = item;
  m_most = most;
  if (!read("ccb/shop/decoUpgrade.ccbi",
            engine::Bindings().selector("goldClicked", this, &DecoUpgrade::goldClicked)))
    return false;
  // Asks the item itself, because m_next isn't set until drawItem. The picker has to be there by
  // then, as the first price is multiplied by its amount.
  if (most > 1 && item->getUpgradeLevel() < TOP_STARS) {
    m_amount = engine::create<AmountPicker>(1, most, AmountPicker::AROUND);
    node("layerAmount")->addChild(m_amount);
  }
  drawItem();
  return true;
}

bool DecoUpgrade::canRaise() const {
  return m_next < TOP_STARS && !m_kelpmoor->m_bVisiting;
}

void DecoUpgrade::drawItem() {
  m_grade = m_item->grade;
  m_next = m_item->getUpgradeLevel();
  // A friend's piece of the top grade keeps the plain title with its grade.
  const bool isDone = m_next == TOP_STARS && !m_kelpmoor->m_bVisiting;
  node("layerItem")->removeAllChildren();
  node("layerItem")->addChild(engine::create<OwnedItemCell>(m_item, m_most > 1 ? m_most : 0));
  node("layerGold")->setVisible(canRaise());
  node("layerCash")->setVisible(!canRaise());
  label("labelTitle")
      ->setText(isDone ? tr("{} 업그레이드 완료!", "{} Upgrade Completed!", m_item->getName())
                       : tr("{}({}등급)", "{}(Grade {})", m_item->getName(), m_next));
  drawEffects();
  process();
}

// --- What it brings and costs ---

int DecoUpgrade::amount() const {
  return m_amount ? m_amount->amount() : 1;
}

int DecoUpgrade::price() const {
  // What was already put into a piece is taken off. If the next grade costs 500 and the piece is
  // worth 200 now, three of them cost 3 * (500 - 200) = 900.
  return amount() * (m_item->getGold(m_next) - m_item->getWorth(m_grade));
}

int DecoUpgrade::gain() const {
  return m_item->getSp(m_next) - m_item->getSp(m_grade);
}

void DecoUpgrade::drawEffects() const {
  // A value of 120 that would gain 30 appears as a white "120+" with a yellow "30" right behind
  // it, placed by the width of the first part. Without a gain the plus is left out, too.
  const auto draw = [this](int x, int now, int more) {
    const std::string text = QtUtil::getDecimalFormat(now) + (more > 0 ? "+" : "");
    const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
    const int width =
        graphics.drawNumber(NumberType::WHITE, engine::Align::Left, x, 500, text, node("layerNumber"));
    if (more > 0)
      graphics.drawNumber(NumberType::YELLOW, engine::Align::Left, x + width, 500, more, node("layerNumber"));
  };
  node("layerNumber")->removeAllChildren();
  draw(500, m_item->getSp(), canRaise() ? gain() : 0);
  if (m_item->kind != FOOD_TABLE) return;
  node("sprCapacity")->setVisible(true);
  const int capacity = FoodTable::capacityOf(*m_item);
  // Capacity is read from an item, so a second one with the next grade stands in for the
  // comparison and m_item stays as it is.
  const engine::Ref<ItemInfo> raised = engine::make<ItemInfo>(m_item->floor, m_item->kind, m_item->itemId);
  raised->grade = m_next;
  draw(740, capacity, canRaise() ? FoodTable::capacityOf(*raised) - capacity : 0);
}

void DecoUpgrade::process() {
  // The layer is rebuilt only when the amount or the grade has changed the price.
  if (!canRaise() || price() == m_shownPrice) return;
  m_shownPrice = price();
  constexpr int middle = 688;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  engine::Node* layer = node("layerPrice");
  layer->removeAllChildren();
  engine::Sprite* icon = graphics.drawImage("ui/01MD/MD_gold.png", middle, 188, layer);
  graphics.drawNumber(NumberType::WHITE, middle, m_shownPrice, layer, {}, icon);
}

// --- Bought ---

void DecoUpgrade::goldClicked() {
  // Coverings are in none of the lists that piecesLike searches, so they would be counted as 0
  // here.
  if (!m_item->isCovering() && std::ssize(piecesLike(*m_item)) < amount())
    return tell(tr("데이터 오류입니다.", "Data Error"));
  const std::string& name = m_item->getName();
  const int stars = m_next + 1;
  buy({.price = {{rules::GOLD, price()}},
       .question = m_most > 1
                       ? tr("{} {}개를\n{}등급으로 업그레이드 하는데\n{} 골드가 사용됩니다.",
                            "Upgrade {1} x {0}\nto grade {2}\nfor {3} Gold?", name, amount(), stars, price())
                       : tr("{}{을}\n{}등급으로 업그레이드 하는데\n{} 골드가 사용됩니다.",
                            "Upgrade {}\nto grade {}\nfor {} Gold?", name, stars, price()),
       .saveReason = SaveReason::DECORATION,
       .request = [this] { return sendUpgrade(); }},
      this, &DecoUpgrade::onUpgradeCompleted);
}

Request* DecoUpgrade::sendUpgrade() {
  // Kept for the answer, when the picker may show another amount. The floor is raised and its
  // reputation reckoned before the request is made, because the request carries the floor's
  // decoInfo and a reputation.
  m_raised = amount();
  raise(*m_item, m_next, m_raised);
  ownRestaurant()->shown()->calculateSpecialPoint();
  return engine::make<DecoUpgradeManager>()->decoUpgrade(*m_item, m_next, m_raised, price());
}

void DecoUpgrade::onUpgradeCompleted() {
  // Has to come before drawItem, after which gain() would speak of the following grade. Three
  // pieces that gain 30 each show 90.
  NumberInfo::show(ownFloor(), rules::REPUTATION, m_raised * gain(), AFTER_THE_PRICE);
  // Opened from a list, the popup is finished after one upgrade. Over the map it stays, ready for
  // the next grade.
  if (openedPopup<DecoWindow>()) {
    DecoWindow::refreshOpen();
    return close();
  }
  drawItem();
  if (auto* info = openedPopup<DecoInfo>()) info->drawStar();
}
