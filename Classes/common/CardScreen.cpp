/*
 * Makes the cards of a list on demand and keeps them for reuse.
 */
#include "common/CardScreen.h"

engine::ListCell* CardScreen::cellAt(engine::ListView*, int index) {
  auto& card = m_cards[index];
  if (!card) card = makeCard(index);
  return card;
}

void CardScreen::fillCards(int count, engine::Vec2 place) {
  // Empties each slot before the reload, so cellAt makes new cards for the new page.
  m_cards.assign(count, {});
  reloadList(place);
  drawScrollbar();
}
