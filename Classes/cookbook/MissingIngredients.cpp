/*
 * Reckons at construction what the pantry lacks for a recipe and what the store asks for it. The
 * constructor passes each shortfall to add, which sums up the prices and finds the wait; buy then
 * books the units and the gold and returns the request.
 */
#include "cookbook/MissingIngredients.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "foodStore/FoodStoreManager.h"
#include "pantry/PantryManager.h"
#include "rules/Ingredients.h"
#include "shop/ShopInfoManager.h"
#include "user/UserManager.h"

MissingIngredients::MissingIngredients(const FoodInfo& recipe) {
  const PantryManager& pantry = *m_kelpmoor->pantryManager;
  int units = 0;
  for (const IngredientItemInfo& needed : recipe.ingredients) {
    const int missing = needed.cnt - pantry.getIngredientCnt(needed.shelf, needed.id);
    if (missing < 1) continue;
    add({needed.shelf, needed.id, missing});
    units += missing;
  }
  fitsPantry = units <= pantry.getRoom();
}

void MissingIngredients::add(const IngredientItemInfo& missing) {
  m_units.push_back(missing);
  FoodStoreManager& store = *m_kelpmoor->foodStoreManager;
  const IngredientInfo* ingredient =
      m_kelpmoor->shopInfoManager->getIngredientInfo(missing.shelf, missing.id);
  if (!ingredient || missing.cnt > store.getMaxStock(missing.shelf)) {
    fitsShelves = false;
    return;
  }
  const rules::Stock& stock = store.stock(missing.shelf, missing.id);
  // With 5 missing and 3 in stock, 3 are paid in gold and 2 are rushed.
  const int rushed = std::max(missing.cnt - stock.count, 0);
  gold += ingredient->price * (missing.cnt - rushed);
  viroru += rules::priceOfRush(ingredient->price, rushed);
  if (rushed == 0) return;
  const double waited = m_kelpmoor->userManager->getServerTimeSecs() - stock.since;
  // Ingredients refill side by side, so the longest wait counts, not the sum: 2 rushed at 60
  // seconds each, with 45 seconds already waited, need 75.
  seconds =
      std::max(seconds, rushed * store.getCooldown(missing.shelf, missing.id) - static_cast<int>(waited));
}

Request* MissingIngredients::buy() const {
  FoodStoreManager& store = *m_kelpmoor->foodStoreManager;
  for (const IngredientItemInfo& one : m_units) store.buy(one.shelf, one.id, one.cnt);
  player().buyGold(gold);
  return store.updateFoodStore(viroru);
}
