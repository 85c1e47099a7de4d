/*
 * Shows one table's dish in a bubble and carries out the player's choice. Every call of process()
 * looks at the table again, since the dish can shrink or vanish while the bubble is open. Moving
 * is handed to another mode, selling first is settled here, and throwing away is left to the table
 * after a question.
 */
#include "deco/FoodTableInfoPopup.h"

#include <utility>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/DecoInfo.h"
#include "deco/FoodMoveFromFoodTable.h"
#include "deco/FoodTable.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

bool FoodTableInfoPopup::init(FoodTable* table) {
  m_table = table;
  const FoodInfo* dish = table->food;
  // Without a dish there is nothing to show, and init() fails before the layout is read.
  if (!dish || !readBubble("ccb/effect/smallInfoPopup2.ccbi",
                           engine::Bindings()
                               .selector("moveClicked", this, &FoodTableInfoPopup::moveClicked)
                               .selector("sellFirstClicked", this, &FoodTableInfoPopup::sellFirstClicked)
                               .selector("removeClicked", this, &FoodTableInfoPopup::removeClicked),
                           *table))
    return false;
  label("labelName")->setText(dish->getName());
  if (table->sellFirst) label("labelSellFirst")->setText(tr("먼저 팔기\n취소", "Cancel\nSell first"));
  dish->drawSmallFood(-100, 6, node("layerItem"), true);
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Right, 117, 5, dish->getPrice(),
                                     node("layerItem"));
  drawCnt();
  return true;
}

void FoodTableInfoPopup::process() {
  if (m_table->food) {
    drawCnt();
  } else {
    close();
  }
}

void FoodTableInfoPopup::drawCnt() {
  // Stores the new count and compares the old one with it, so the number is drawn only after a
  // change. The initial -1 equals no real count, which makes the first call draw.
  if (std::exchange(m_portions, m_table->food->quantity) == m_table->food->quantity) return;
  engine::Node* count = node("layerCnt");
  count->removeAllChildren();
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Center, -96, 3, m_table->getFilling(),
                                     count, 0.9F);
}

// --- The buttons ---

void FoodTableInfoPopup::moveClicked() {
  close();
  m_table->getShop()->restaurant->enter<FoodMoveFromFoodTable>(m_table);
}

void FoodTableInfoPopup::sellFirstClicked() {
  exitDecoInfo();
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // Read before the loop clears the mark everywhere; afterwards it would be false, and a second
  // tap could not take the mark away. At most one table of the floor keeps it.
  const bool isFirst = m_table->sellFirst;
  for (const auto& table : m_table->getShop()->foodTableList) table->setSellFirst(false);
  m_table->setSellFirst(!isFirst);
  close();
}

// The question may outlive the popup and the dish, so it is the table that hears the answer.
void FoodTableInfoPopup::removeClicked() {
  // The bubble stays open. After a yes the quantity is 0, the table's process() drops the dish,
  // and process() here then closes the bubble.
  exitDecoInfo();
  m_kelpmoor->qtUtil->playEffect("pop_out");
  askPlayer(tr("요리를 버리시겠어요?", "Do you really want to throw away the food?"), m_table.get(),
            &FoodTable::throwFoodAway);
}
