#pragma once

#include "cookbook/RecipeValues.h"
#include "engine/base/Object.h"

namespace engine {
class Node;
}
class Shop;

// A recipe of the food truck, with the player's progress. Its level is the truck's from which it is cooked.
class TruckFoodInfo : public engine::Object, public RecipeValues {
 public:
  bool isOpen() const;  // for the player's truck

  // --- What a cooking takes and gives now. The percentages come from the kitchen's pet and from events. ---
  static int getBonus();
  int getAddedQuantity() const;
  static bool isSale();  // an event's
  int getTotalDiscount() const;
  int getTotalCost() const;
  int getPrice() const { return price; }  // of one portion

  // --- Drawing. The lower edge stands at the point. ---
  void drawFood(int x, int y, engine::Node* layer, float scale = 1) const;
  void drawSmallFood(int x, int y, engine::Node* layer) const;
};
