#pragma once

#include "common/LayoutNodes.h"
#include "engine/node/Scene.h"

class FoodInfo;
namespace rules {
enum Good : int;
}
class FoodStoreShelf;

// An ingredient on its shelf: its price, how many are in stock, when the next one comes, and how many the
// player has.
class FoodStoreItem : public engine::Layer, LayoutNodes {
 public:
  // None for a place without an ingredient.
  bool init(FoodStoreShelf* window, int shelf, int place, const FoodInfo* recipe);
  // Each frame: the stock grows, and what was locked may be for sale.
  void process();
  void drawStock();
  // It floats up from here.
  void showAmount(rules::Good good, int amount, int delay = 0) const;

  int shelf() const { return m_shelf; }
  int place() const { return m_place; }
  engine::Node* buyButton() const { return button("btnGold"); }

 private:
  void goldClicked();

  engine::Weak<FoodStoreShelf> m_window;
  int m_shelf = 0;
  int m_place = 0;
  int m_stock = -1;  // as drawn
  int m_seconds = -1;
};
