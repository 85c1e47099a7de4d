#pragma once

#include <array>
#include <string>
#include <vector>

#include "network/QtHttpClient.h"
#include "rules/Goods.h"
#include "shop/CatalogueRecords.h"

class FloorAcc;

// A level of the pantry: what reaching it takes, with how many parts of each kind, and how many units it
// holds.
struct PantryUpgradeInfo : UpgradeInfo {
  int item = 0;
  int storage = 0;
};

// Units of an ingredient, which is known by its shelf in the store and by its place there.
struct PantryInfo {
  int shelfId = 0;
  int foodId = 0;
  int cnt = 0;
};

// The ingredients that the player has, and the pantry's requests. On the map it is a FloorAcc, which has its
// level.
class PantryManager : public QtHttpClient {
 public:
  bool Init();

  // --- Levels ---
  const PantryUpgradeInfo* getUpgradeInfo(int level) const;
  // With what the manager's skill and the whales add. Whoever buys sees to it that there is room.
  int getCapacity() const;
  int getRoom() const { return getCapacity() - getIngredientCnt(); }
  // Parts of that kind that the player can still use, beside those they have.
  int availableItemCnt(int kind) const;
  bool checkItemCnt(int kind) const { return availableItemCnt(kind) > 0; }

  // --- Ingredients ---
  const std::vector<PantryInfo>& ingredients() const {
    return m_ingredients;
  }  // in the order of their coming
  int getIngredientCnt() const;
  int getIngredientCnt(int shelfId, int foodId) const;
  void addIngredient(int shelfId, int foodId, int units);
  void minusIngredient(int shelfId, int foodId, int units);

  // --- The server's text. One that can't be read changes nothing. ---
  bool pantryInfoToObj(const std::string& text);
  std::string pantryInfoToXml2() const;

  // --- Requests ---
  // Units were thrown away.
  Request* removePantryItem(int shelfId, int foodId, int units);
  // Parts that are missing for a level. They cost diamonds or viroru.
  Request* buyPantryParts(const std::array<int, 3>& items, bool payWithDiamond);
  Request* buyPantryPartsOne(int kind, rules::Good paidWith);

 private:
  static const FloorAcc* building();

  std::vector<PantryUpgradeInfo> m_levels;
  std::vector<PantryInfo> m_ingredients;  // none without a unit
};
