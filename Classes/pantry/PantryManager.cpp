/*
 * Keeps the player's ingredients and the table of the pantry's levels, and builds the requests
 * that concern them. An ingredient is known by the pair of shelfId and foodId; addIngredient and
 * minusIngredient keep one entry for a pair and drop it when its units run out. Capacity and
 * useful parts aren't stored but worked out on each call from the building, the table and
 * CafeManager. Init empties the ingredients, so it has to run before pantryInfoToObj fills them.
 */
#include "pantry/PantryManager.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "deco/FloorAcc.h"
#include "network/RequestFields.h"
#include "rules/Ingredients.h"
#include "rules/Levels.h"
#include "rules/Whales.h"
#include "shop/DataFile.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/StateText.h"
#include "whale/Whale.h"

namespace {

enum OpCode { BUY_PARTS = 4027, BUY_PART = 4028, THROW_AWAY = 4029 };

// Each name has a long and a short form. Reading and writing share these constants, so a change
// here affects both.
constexpr StateName PANTRY{"pantryInfo", "p"};
constexpr StateName INGREDIENT{"ingredient", "i"};
constexpr StateName SHELF{"shelfId", "s"};
constexpr StateName PLACE{"foodId", "f"};
constexpr StateName COUNT{"cnt", "c"};

// A template, so that a const list gives a read-only iterator for counting and a mutable one gives
// an iterator through which the units can change.
template <class Ingredients>
auto find(Ingredients& ingredients, int shelfId, int foodId) {
  return std::ranges::find_if(
      ingredients, [&](const PantryInfo& one) { return one.shelfId == shelfId && one.foodId == foodId; });
}

}  // namespace

bool PantryManager::Init() {
  const DataFile file("etc/pantry_upgrade_info.xml");
  using Level = PantryUpgradeInfo;
  m_levels = readRows<Level>(file.child("pantryUpgradeInfo"), "upgrade",
                             {{"level", &Level::level},
                              {"gold", &Level::gold},
                              {"item", &Level::item},
                              {"upgradeTime", &Level::upgradeTime},
                              {"storage", &Level::storage},
                              {"exp", &Level::exp},
                              {"sp", &Level::sp}});
  // Converted once on loading, so whoever reads a level's exp gets the final value and must not
  // convert it again.
  for (Level& level : m_levels) level.exp = rules::expOfPurchase(level.exp);
  m_ingredients.clear();
  return file.isReadable();
}

// --- Levels ---

const FloorAcc* PantryManager::building() {
  // The pantry belongs to floor 1, whichever floor is in use. Null means that there is no such
  // floor or no pantry on it.
  const Shop* cafe = ownFloor(1);
  return cafe ? cafe->pantry.get() : nullptr;
}

// Null for a level after the last; the loop in availableItemCnt ends on that.
const PantryUpgradeInfo* PantryManager::getUpgradeInfo(int level) const {
  return rowAt(m_levels, level);
}

int PantryManager::getCapacity() const {
  const FloorAcc* pantry = building();
  const PantryUpgradeInfo* level = pantry ? getUpgradeInfo(pantry->upgradeLevel) : nullptr;
  // Without a pantry, or with a level that the table lacks, nothing fits, and getRoom is 0 or
  // less.
  if (!level) return 0;
  const auto swims = [](int whale) { return Whale::of(ownFloor(), whale) ? 1 : 0; };
  return rules::pantryCapacity(level->storage, m_kelpmoor->cafeManager->getSkill(), swims(rules::DADDY_WHALE),
                               swims(rules::MOMMY_WHALE));
}

// Each level takes as many of each kind. The one that is being built has its parts.
int PantryManager::availableItemCnt(int kind) const {
  const FloorAcc* pantry = building();
  if (!pantry) return 0;
  int needed = 0;
  // At upgradeLevel 2 the count begins with level 3, or with level 4 while level 3 is being built.
  // If levels 3 and 4 are the last and take 3 and 4 parts, 7 are needed at rest and 4 during the
  // work; with 5 in hand that gives 2 and -1. checkItemCnt treats 0 and less as no further use.
  const int next = pantry->upgradeLevel + (pantry->upgradeEndTime > 0 ? 2 : 1);
  for (int level = next; getUpgradeInfo(level); ++level) needed += getUpgradeInfo(level)->item;
  return needed - m_kelpmoor->cafeManager->getPantryItem(kind);
}

// --- Ingredients ---

int PantryManager::getIngredientCnt() const {
  int units = 0;
  for (const PantryInfo& one : m_ingredients) units += one.cnt;
  return units;
}

int PantryManager::getIngredientCnt(int shelfId, int foodId) const {
  const auto found = find(m_ingredients, shelfId, foodId);
  return found == m_ingredients.end() ? 0 : found->cnt;
}

void PantryManager::addIngredient(int shelfId, int foodId, int units) {
  // Ignoring 0 and less keeps entries without units out, also when the server's text has them. A
  // pair that comes twice is merged: 3 and then 4 units make one entry of 7.
  if (units <= 0) return;
  const auto found = find(m_ingredients, shelfId, foodId);
  if (found == m_ingredients.end()) {
    m_ingredients.push_back({shelfId, foodId, units});
  } else {
    found->cnt += units;
  }
}

void PantryManager::minusIngredient(int shelfId, int foodId, int units) {
  const auto found = find(m_ingredients, shelfId, foodId);
  if (units <= 0 || found == m_ingredients.end()) return;
  found->cnt -= units;
  // Taking more than there is removes the entry as well: 3 less 5 gives -2, and no negative count
  // stays behind.
  if (found->cnt <= 0) m_ingredients.erase(found);
}

// --- The server's text ---

bool PantryManager::pantryInfoToObj(const std::string& text) {
  const StateText received(text, PANTRY);
  // An empty text is valid and means no ingredients. Any other unreadable one is refused before
  // the list is cleared.
  if (!received.isReadable() && !received.isEmpty()) return false;
  m_ingredients.clear();
  for (const StateElement& record : received.root().children(INGREDIENT))
    addIngredient(record.number(SHELF), record.number(PLACE), record.number(COUNT));
  return true;
}

std::string PantryManager::pantryInfoToXml2() const {
  const StateLine pantry(PANTRY, 0);
  std::string text = pantry.opening();
  for (const PantryInfo& one : m_ingredients)
    text +=
        StateLine(INGREDIENT, 1).add(SHELF, one.shelfId).add(PLACE, one.foodId).add(COUNT, one.cnt).whole();
  return text + pantry.closing();
}

// --- Requests ---

Request* PantryManager::removePantryItem(int shelfId, int foodId, int units) {
  return sendSigned(THROW_AWAY, RequestFields()
                                    .user()
                                    .add("shelfId", shelfId)
                                    .add("foodId", foodId)
                                    .add("cnt", units)
                                    .state("pantryInfo", pantryInfoToXml2()));
}

Request* PantryManager::buyPantryParts(const std::array<int, 3>& items, bool payWithDiamond) {
  RequestFields fields;
  fields.user().counted(BUY_PARTS);
  // The fields count from 1: {2, 0, 1} becomes item1=2, item2=0 and item3=1. The last field names
  // the currency, and its 1 doesn't depend on how many parts are bought.
  for (int kind = 0; kind < 3; ++kind) fields.add("item" + std::to_string(kind + 1), items[kind]);
  return sendSigned(BUY_PARTS, fields.add(payWithDiamond ? "diamond" : "cash", 1));
}

Request* PantryManager::buyPantryPartsOne(int kind, rules::Good paidWith) {
  return sendSigned(
      BUY_PART,
      RequestFields().user().counted(BUY_PART).add("itemId", kind).add(rules::balanceOf(paidWith), 1));
}
