#include "deco/OwnedItemCell.h"

bool OwnedItemCell::init(ItemInfo* item, int count) {
  m_count = count;
  return DecoItemCell::init(item);
}

void OwnedItemCell::drawFacts() {
  drawReputation(item().getSp());
  drawGrade();
  drawCount(m_count);
  if (item().values.special != 0) {
    node("labelEvent")->setVisible(true);
  } else {
    drawExpCashGold(item().getPrice(), item().values.exp);
  }
}
