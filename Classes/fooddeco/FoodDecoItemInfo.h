#pragma once

#include <string>

#include "engine/base/Object.h"
#include "rules/SideDishes.h"

namespace engine {
class Node;
class Sprite;
}  // namespace engine

// What the catalogue knows of a side dish.
struct SideDishValues {
  int category = 0;     // 0 to 7
  int subCategory = 0;  // 0 to 4; the second key of every look-up
  int id = 0;
  int grade = 0;            // 0 to 2
  int next = 0;             // what upgrading or compounding it gives, in the same list; -1 for the best
  std::string name, name2;  // Korean, English
  std::string largePicture, smallPicture;
};

// How one lies on a large plate: its middle, seen from the middle of the plate's lower edge.
struct SideDishPlace {
  int x = 0, y = 0;
  bool flipped = false;
  float scale = 1;   // 0.5 to 2
  int rotation = 0;  // degrees, clockwise, below 360
};

// A side dish: an entry of the catalogue, or one placed on a plate.
class FoodDecoItemInfo : public engine::Object, public SideDishValues, public SideDishPlace {
 public:
  const std::string& getName() const;  // in the player's language
  // One more of it, for a plate; and the same in its place, for a plate that is tried out.
  FoodDecoItemInfo* clone() const;
  FoodDecoItemInfo* copy() const;
  // What it adds to the price of a portion.
  int getPlusGold() const { return rules::priceOfSideDish(grade); }
  // What the player pays for it, and the gold that it brings when it is sold.
  rules::Amount getPrice() const { return rules::costOfSideDish(grade); }
  int getSellPrice() const { return rules::saleOfSideDish(grade); }

  // A new picture, turned as it lies.
  engine::Sprite* getSprite() const;
  // Puts it where it lies on a large plate at that point; `index` is its place among the others. The picture
  // that `setItem` draws stays the same one, so the editor can move it.
  void drawItem(int plateX, int plateY, int index, engine::Node* layer, int opacity) const;
  void setItem(int plateX, int plateY, int index, engine::Node* layer);

  engine::Weak<engine::Sprite> sprite;  // as the editor drew it
};
