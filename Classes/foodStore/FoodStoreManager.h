#pragma once

#include <array>
#include <string>
#include <vector>

#include "network/QtHttpClient.h"
#include "rules/Goods.h"
#include "rules/Ingredients.h"
#include "shop/CatalogueRecords.h"

class FoodStore;

// A level of a shelf: what reaching it takes, and how many parts of each kind.
struct FoodStoreUpgradeInfo : UpgradeInfo {
  int item = 0;
};

// What the ingredient store has in stock, what the player buys there, and its requests. The building with its
// shelves is a FoodStore.
//
// An ingredient is known by its shelf and by its place on it. What is bought is in the pantry at once; the
// server hears of all of it together, with the next save.
class FoodStoreManager : public QtHttpClient {
 public:
  // The levels of the shelves.
  bool Init();
  const FoodStoreUpgradeInfo* getUpgradeInfo(int level) const;

  // --- Stock ---
  // With what has come until now.
  const rules::Stock& stock(int shelf, int id);
  int getMaxStock(int shelf) const;
  int getCooldown(int shelf, int id) const;  // seconds until there is one more
  // Sold are the ingredients of the recipes that the cafe's chefs know.
  bool checkOpen(int shelf, int id) const;
  // The player has that many more. What isn't in stock was paid for as a rush.
  void buy(int shelf, int id, int units);
  // One more of each, on one shelf or on all of them. Comes just before the room for it does.
  void addUnits(int shelf);
  void addUnits();

  // --- The booster: every shelf is full, and stays so while it runs ---
  enum Booster { READY, RUNNING, WAITING };
  Booster booster() const;
  int boosterSeconds() const;   // that it still runs, or until the next free one
  float boosterShare() const;   // that has passed of that time
  int getBoosterPrice() const;  // in diamonds; 0 for a free one
  void resetBuyTime();

  static FoodStore* building();  // none while the restaurant isn't open

  // --- Parts ---
  // Whether the player can still use one of that kind, for a shelf or for a larger floor.
  bool checkItemCnt(int kind) const;

  // --- The server's text. The reader begins with full shelves; a text that can't be read changes nothing.
  // ---
  bool foodStoreInfoToObj(const std::string& text);
  std::string foodStoreInfoToXml2() const;

  // --- Requests ---
  bool hasUnsentPurchases() const { return !getBuyInfo().empty(); }
  // The purchases since the last save: "{0,0,2} {1,3,1} " has shelf, place and number of each.
  std::string getBuyInfo() const;
  void addBuyInfo(int shelf, int id) { ++m_purchases.at(shelf).at(id); }
  void resetBuyInfo() { m_purchases = {}; }
  // Sends them; `buyCash` is the viroru paid for a rush.
  Request* updateFoodStore(int buyCash);
  // `diamond` is 0 for the free one.
  Request* boost(int diamond);
  // Parts that are missing for a shelf, or with -1 for a larger floor. They cost diamonds or viroru.
  Request* buyFoodStoreParts(int shelf, int expansion, const std::array<int, 3>& items, bool payWithDiamond);
  Request* buyFoodStorePartsOne(int kind, rules::Good paidWith);

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;

 private:
  template <class Value>
  using Shelves = std::array<std::array<Value, rules::INGREDIENTS_PER_SHELF>, rules::SHELVES>;

  int levelOf(int shelf) const;

  std::vector<FoodStoreUpgradeInfo> m_levels;
  Shelves<rules::Stock> m_stock;
  Shelves<int> m_purchases{};  // since the last save
};
