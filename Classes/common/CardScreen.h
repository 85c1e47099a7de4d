#pragma once

#include <vector>

#include "common/QtScroll.h"

// Base of the screens with one row of cards, each 280x400. Its layout has a `list layerList` and includes
// scrollbar.layout. A subclass makes the cards, and shows them with `fillCards`.
class CardScreen : public QtScroll {
 public:
  int cellCount(engine::ListView*) override { return static_cast<int>(m_cards.size()); }
  engine::Size cellSize(engine::ListView*, int) override { return {280, 400}; }
  engine::ListCell* cellAt(engine::ListView* list, int index) override;

 protected:
  // A card comes into sight. It is kept until the row is filled again.
  virtual engine::ListCell* makeCard(int index) = 0;
  // Asks for all cards anew, and lets the list stand at that place.
  void fillCards(int count, engine::Vec2 place);
  // They show what has changed; the list stays where it is.
  void refreshCards() { fillCards(cellCount(nullptr), m_list->offset()); }

 private:
  std::vector<engine::Ref<engine::ListCell>> m_cards;
};
