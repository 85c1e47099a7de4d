#pragma once

#include <vector>

#include "cookbook/FoodInfo.h"

class Request;

// What the pantry lacks for a cooking, and what the ingredient store takes for it at this moment. Units that
// the store doesn't have yet are a rush, which costs viroru instead of gold.
struct MissingIngredients {
  explicit MissingIngredients(const FoodInfo& recipe);

  bool isEmpty() const { return m_units.empty(); }
  // The first one's shelf.
  int shelf() const { return isEmpty() ? 0 : m_units.front().shelf; }
  // They are in the pantry at once.
  Request* buy() const;

  int gold = 0, viroru = 0;
  int seconds = 0;  // until the store has them all
  bool fitsPantry = true;
  bool fitsShelves = true;  // the store can ever have so many at once

  friend bool operator==(const MissingIngredients&, const MissingIngredients&) = default;

 private:
  void add(const IngredientItemInfo& missing);

  std::vector<IngredientItemInfo> m_units;
};
