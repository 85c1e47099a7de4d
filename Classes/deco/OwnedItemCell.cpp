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
    // A raised piece is worth what its grade costs, whatever was paid for it first.
    drawExpCashGold(item().grade > 0 ? rules::Amount{rules::GOLD, item().getGold()} : item().getPrice(),
                    item().values.exp);
  }
}
