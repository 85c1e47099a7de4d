/*
 * Reads from the player's balance how many parts of a trade are there, and draws those counts. A
 * kind is its index added to the trade's first good, so the goods of one trade must follow each
 * other without a gap. A drawing isn't updated by itself: after a purchase it has to be drawn
 * again.
 */
#include "parts/PartTrade.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "engine/node/Node.h"
#include "user/GoodInfo.h"
#include "user/UserInfo.h"

int partsOwned(rules::Good part) {
  return static_cast<int>(player().getBalance(part));
}

bool hasParts(const PartTrade& trade, int needed) {
  for (int kind = 0; kind < trade.kinds(); ++kind)
    if (partsOwned(trade.first + kind) < needed) return false;
  return true;
}

void drawHeld(rules::Good part, int needed, int x, int y, engine::Node* layer) {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const int owned = partsOwned(part);
  if (needed == 0) {
    graphics.drawNumber(NumberType::WHITE, engine::Align::Center, x, y, owned, layer);
    return;
  }
  graphics.drawNumber(owned < needed ? NumberType::RED : NumberType::YELLOW, engine::Align::Right, x - 8, y,
                      owned, layer);
  graphics.drawString(x, y, "/", layer, {74, 54, 40}, 22, engine::Align::Center);
  graphics.drawNumber(NumberType::WHITE, engine::Align::Left, x + 8, y, needed, layer);
}

void drawPartsHeld(const PartTrade& trade, int needed, engine::Node* layer) {
  constexpr int step = 110;
  // Emptied first, so that drawing again after a purchase doesn't stack a second set on the old
  // one.
  layer->removeAllChildren();
  for (int kind = 0; kind < trade.kinds(); ++kind) {
    // The middle of a column 110 wide: 55, 165, 275 and so on.
    const int x = step / 2 + step * kind;
    const rules::Good part = trade.first + kind;
    m_kelpmoor->qtGraphics->drawImage(pictureOf(part), static_cast<float>(x), 72, layer, 0.8F, 0.8F);
    drawHeld(part, needed, x, 16, layer);
  }
}
