/*
 * Keeps the player's stock of side dishes in a fixed table of counts, and beside it a list of
 * those lent to plates that aren't saved yet. Lending moves a dish from the counts to that list
 * and taking back reverses it, while the text for the server adds both together. Sums and lists
 * for the shop also ask the catalogue which dishes exist. The table is read back from the server's
 * text, which changes only the counts it names, so Init has to run first where old counts mustn't
 * remain.
 */
#include "shop/FoodstuffStorageManager.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "fooddeco/FoodDecoItemInfo.h"
#include "network/XmlWriter.h"
#include "shop/ShopInfoManager.h"
#include "shop/StateText.h"

namespace {

constexpr StateName ROOT{"storageInfo", "si"};

template <class List>
bool isPlace(const List& list, int place) {
  return place >= 0 && place < static_cast<int>(list.size());
}

}  // namespace

void FoodstuffStorageManager::Init() {
  m_counts = {};
  m_lent.clear();
}

// --- One side dish ---

int* FoodstuffStorageManager::find(int category, int subCategory, int id) {
  // The inner arrays all have the same size, so those at place 0 can stand for the others in the
  // check.
  const bool isKnown =
      isPlace(m_counts, category) && isPlace(m_counts[0], subCategory) && isPlace(m_counts[0][0], id);
  return isKnown ? &m_counts[category][subCategory][id] : nullptr;
}

int FoodstuffStorageManager::getCnt(int category, int subCategory, int id) const {
  const Counts& counts = countsOf(category, subCategory);
  return isPlace(counts, id) ? counts[id] : 0;
}

void FoodstuffStorageManager::add(int category, int subCategory, int id, int count) {
  int* stored = find(category, subCategory, id);
  if (stored && count > 0) *stored += count;
}

void FoodstuffStorageManager::subtract(int category, int subCategory, int id, int count) {
  int* stored = find(category, subCategory, id);
  // A count of 0 or less is ignored here and in `add`, so neither can do the other's work. The
  // stock itself isn't checked: taking 2 from 1 leaves -1.
  if (stored && count > 0) *stored -= count;
}

// --- Lent to a plate ---

void FoodstuffStorageManager::lend(int category, int subCategory, int id) {
  // With 3 in stock, lending one leaves 2 to use, while countForServer still gives 2 + 1 = 3.
  subtract(category, subCategory, id);
  m_lent.push_back({category, subCategory, id});
}

void FoodstuffStorageManager::takeBack(int category, int subCategory, int id) {
  const auto lent = std::ranges::find(m_lent, std::array{category, subCategory, id});
  // Only a dish still on the list returns to the stock. After tellLent the list is empty, and this
  // does nothing. If the same dish was lent twice, one call brings back one.
  if (lent == m_lent.end()) return;
  m_lent.erase(lent);
  add(category, subCategory, id);
}

int FoodstuffStorageManager::countForServer(int category, int subCategory, int id) const {
  return getCnt(category, subCategory, id) +
         static_cast<int>(std::ranges::count(m_lent, std::array{category, subCategory, id}));
}

// --- Many of them ---

const FoodstuffStorageManager::Counts& FoodstuffStorageManager::countsOf(int category,
                                                                         int subCategory) const {
  static constexpr Counts none{};
  return isPlace(m_counts, category) && isPlace(m_counts[0], subCategory) ? m_counts[category][subCategory]
                                                                          : none;
}

int FoodstuffStorageManager::getCnt(int category, int subCategory) const {
  return static_cast<int>(
      std::ranges::count_if(countsOf(category, subCategory), [](int count) { return count > 0; }));
}

int FoodstuffStorageManager::getCnt(int category) const {
  int sum = 0;
  for (int i = 0; i < getSubCategoryCnt(category); ++i) sum += getCnt(category, i);
  return sum;
}

int FoodstuffStorageManager::getTotalCnt(int category, int subCategory) const {
  int sum = 0;
  // getKeys leaves out counts below 1, so a negative count doesn't lower the sum: 3 and -1 give 3.
  for (const int id : getKeys(category, subCategory)) sum += getCnt(category, subCategory, id);
  return sum;
}

int FoodstuffStorageManager::getTotalCnt(int category) const {
  int sum = 0;
  for (int i = 0; i < getSubCategoryCnt(category); ++i) sum += getTotalCnt(category, i);
  return sum;
}

int FoodstuffStorageManager::getTotalCnt() const {
  int sum = 0;
  for (int category = 0; category < SIDE_DISH_CATEGORIES; ++category) {
    // Goes through all the sub-categories, while the sum for one category stops at the catalogue's
    // first empty one. If only sub-category 2 is empty, dishes in 3 count here but not there.
    for (int i = 0; i < SIDE_DISH_SUB_CATEGORIES; ++i) sum += getTotalCnt(category, i);
  }
  return sum;
}

// --- With the catalogue ---

int FoodstuffStorageManager::getSubCategoryCnt(int category) const {
  // Nothing but an empty list ends this loop, so foodDecos has to give one for the place after the
  // last sub-category.
  int count = 0;
  while (getFoodstuffCnt(category, count) > 0) ++count;
  return count;
}

int FoodstuffStorageManager::getFoodstuffCnt(int category, int subCategory) const {
  return static_cast<int>(m_kelpmoor->shopInfoManager->foodDecos(category, subCategory).size());
}

std::vector<int> FoodstuffStorageManager::getKeys(int category, int subCategory) const {
  std::vector<int> ids;
  for (const auto& dish : m_kelpmoor->shopInfoManager->foodDecos(category, subCategory)) {
    if (getCnt(category, subCategory, dish->id) > 0) ids.push_back(dish->id);
  }
  return ids;
}

// --- The server's text ---

std::string FoodstuffStorageManager::storageInfoToXml2() const {
  std::string text = XmlWriter::writeEleName(ROOT.today, 0, 0);
  for (int category = 0; category < SIDE_DISH_CATEGORIES; ++category) {
    for (int subCategory = 0; subCategory < SIDE_DISH_SUB_CATEGORIES; ++subCategory) {
      for (int id = 0; id < static_cast<int>(m_counts[category][subCategory].size()); ++id) {
        const int count = countForServer(category, subCategory, id);
        if (count <= 0) continue;
        text += "\t<o a='" + itoa(category) + "' b='" + itoa(subCategory) + "' i='" + itoa(id) + "' c='" +
                itoa(count) + "' />\n";
      }
    }
  }
  return text + XmlWriter::writeEleName(ROOT.today, 0, 1);
}

bool FoodstuffStorageManager::storageInfoToObj(const std::string& text) {
  const StateText state(text, ROOT);
  // An empty text is no failure: it leaves the counts as they are and gives true.
  if (!state.isReadable()) return state.isEmpty();
  int category = -1;
  int subCategory = -1;
  int id = -1;
  int count = -1;
  // The long names are accepted beside the short ones that storageInfoToXml2 writes.
  for (const StateElement& dish : state.root().children({"stuff", "o"})) {
    dish.read({"ca", "a"}, category);
    dish.read({"sub", "b"}, subCategory);
    dish.read({"id", "i"}, id);
    dish.read({"cnt", "c"}, count);
    // Sets the count and doesn't add to it, so the last of two elements for the same dish wins. A
    // place outside the table is skipped, and the rest of the text is still read.
    if (int* stored = find(category, subCategory, id)) *stored = count;
  }
  return true;
}
