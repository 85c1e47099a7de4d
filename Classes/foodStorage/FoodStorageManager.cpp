/*
 * Keeps a list of slots for each of two floors, in which only slots with portions have an object;
 * empty ones are the difference between the list's length and the number from sizeOf. Size is
 * worked out anew at each call from the storage's level and the player's helpers, so it can shrink
 * below what is already stored. Adding, removing and gathering first sort by dish with the fullest
 * slot in front, and rely on that order. Requests write the list into their text when they are
 * built, so a change to the slots has to come before its request.
 */
#include "foodStorage/FoodStorageManager.h"

#include <algorithm>
#include <functional>
#include <tuple>

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "character/pet/PetInfo.h"
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/CookingInfo.h"
#include "deco/FloorAcc.h"
#include "deco/OvenDeco.h"
#include "network/RequestFields.h"
#include "rules/FoodRoom.h"
#include "rules/Levels.h"
#include "shop/DataFile.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "shop/StateText.h"
#include "tutorial/TutorialManager.h"
#include "user/UserManager.h"
#include "whale/Whale.h"

namespace {

constexpr StateName ROOT{"foodStorageInfo", "fi"};
constexpr StateName SLOT{"foodStorage", "o"};
constexpr StateName SLOT_BOOK{"chefId", "c"};
constexpr StateName SLOT_DISH{"foodId", "i"};
constexpr StateName SLOT_PORTIONS{"quantity", "q"};

bool isOf(const FoodStorageInfo& slot, int category, int foodId) {
  return slot.category == category && slot.foodId == foodId;
}

// The fullest slot of a dish stands first.
bool compareIndex(const engine::Ref<FoodStorageInfo>& a, const engine::Ref<FoodStorageInfo>& b) {
  const auto key = [](const FoodStorageInfo& slot) {
    // The tuple compares category first, then the place in the book, then the count. The count is
    // negated to put large ones first: 20 and 5 become -20 and -5.
    return std::tuple(slot.category, slot.idx, -slot.count);
  };
  return key(*a) < key(*b);
}

}  // namespace

void FoodStorageManager::Init() {
  const DataFile file("etc/food_storage_upgrade_info.xml");
  constexpr const char* tables[] = {"foodStorageUpgradeInfo", "foodStorageUpgradeInfo2"};
  using Level = FoodStorageUpgradeInfo;
  for (int floor = 0; floor < 2; ++floor) {
    m_levels[floor] = readRows<Level>(file.child("root").child(tables[floor]), "upgrade",
                                      {{"level", &Level::level},
                                       {"cash", &Level::cash},
                                       {"diamond", &Level::diamond},
                                       {"gold", &Level::gold},
                                       {"upgradeTime", &Level::upgradeTime},
                                       {"slot", &Level::slot},
                                       {"capacity", &Level::capacity},
                                       {"exp", &Level::exp},
                                       {"sp", &Level::sp}});
    for (Level& level : m_levels[floor]) level.exp = rules::expOfPurchase(level.exp);
  }
  // The slots of both floors start out empty; foodStorageInfoToObj fills them from the server's
  // text.
  m_slots = {};
}

// --- Levels ---

const FoodStorageUpgradeInfo* FoodStorageManager::getFoodStorageUpgradeInfo(int level, int floor) const {
  return rowAt(m_levels.at(floor), level);
}

int FoodStorageManager::getSlotNumber(const FoodStorageUpgradeInfo& level, int floor) const {
  const Shop* shop = ownFloor(0);
  // Skill, puppy and chefs add slots on floor 0 only. The other floor, or a player whose first
  // floor isn't there, gets the plain number of the level.
  if (floor != 0 || !shop) return level.slot;
  // Counts the ovens whose chef has exactly the upgrade level HELPFUL_CHEF.
  const auto chefs = std::ranges::count(shop->ovenList, rules::HELPFUL_CHEF,
                                        [](const auto& oven) { return oven->chef->getUpgradeLevel(); });
  return rules::slotsOfStorage(level.slot, player().foodStorageSkill, PetInfo::levelOn(shop, rules::PUPPY),
                               static_cast<int>(chefs));
}

int FoodStorageManager::getCapacity(const FoodStorageUpgradeInfo& level, int floor) const {
  // Floor 1 takes its addition from the cafe's skill, floor 0 from the storage skill and the two
  // whales.
  if (floor == 1) return rules::roomInCafeSlot(level.capacity, m_kelpmoor->cafeManager->getSkill());
  const Shop* shop = ownFloor(0);
  if (!shop) return level.capacity;
  return rules::roomInSlot(level.capacity, player().foodStorageSkill,
                           Whale::of(shop, rules::DADDY_WHALE) != nullptr,
                           Whale::of(shop, rules::MOMMY_WHALE) != nullptr);
}

FoodStorageManager::Size FoodStorageManager::sizeOf(int floor) const {
  const Shop* shop = ownFloor(floor);
  const FloorAcc* storage = shop ? shop->foodStorage.get() : nullptr;
  const FoodStorageUpgradeInfo* level =
      storage ? getFoodStorageUpgradeInfo(storage->upgradeLevel, floor) : nullptr;
  // Without a shop, a storage or a known level the size is 0 by 0. addFood then puts in nothing,
  // and gather and fillFromTables leave the slots alone, as no count is below 0.
  return level ? Size{getSlotNumber(*level, floor), getCapacity(*level, floor)} : Size{};
}

// --- Dishes ---

void FoodStorageManager::sortFoodStorage(int floor, StorageOrder order) {
  Slots& slots = m_slots.at(floor);
  // The order by dish comes first and the later sorts are stable, so dishes of equal price or
  // quantity still stand in book order. For BY_DISH this sort is all that happens.
  std::ranges::sort(slots, compareIndex);
  const auto price = [&](const auto& slot) {
    const FoodInfo* recipe = recipeOf(*slot, floor);
    // Negated so that the dearest comes first: prices 300 and 120 sort as -300 and -120. A slot
    // without a recipe counts as 0 and lands behind the dishes that have a price.
    return recipe ? -recipe->getPrice() : 0;
  };
  if (order == BY_PRICE) std::ranges::stable_sort(slots, {}, price);
  if (order == BY_QUANTITY) std::ranges::stable_sort(slots, std::greater{}, &FoodStorageInfo::count);
}

FoodInfo* FoodStorageManager::recipeOf(const FoodStorageInfo& slot, int floor) const {
  return m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(slot.category, slot.foodId, floor);
}

FoodStorageInfo* FoodStorageManager::getFoodStorageInfo(int index, int floor) const {
  const Slots& slots = m_slots.at(floor);
  // Null stands for an empty slot, which has no object in the list.
  return index >= 0 && index < std::ssize(slots) ? slots[index].get() : nullptr;
}

int FoodStorageManager::getQuantity(int category, int foodId, int floor) const {
  int portions = 0;
  for (const auto& slot : m_slots.at(floor)) {
    if (isOf(*slot, category, foodId)) portions += slot->count;
  }
  return portions;
}

bool FoodStorageManager::checkSlot(const FoodInfo* dish, int portions, int floor) const {
  // The tutorial's first dish goes onto a table.
  if (m_kelpmoor->tutorialManager->checkTutorial(rules::FILL_TABLE)) return false;
  const Size size = sizeOf(floor);
  // Works on a copy, so that asking doesn't disturb the order the player chose. It is sorted as in
  // addFood, so both look at the same slots when the list is longer than the storage now allows.
  Slots slots = m_slots.at(floor);
  std::ranges::sort(slots, compareIndex);
  int room = 0;
  // With 4 slots of 20, of which one holds 15 of this dish and one holds another dish, the room is
  // 5 + 0 + 20 + 20 = 45. Slots past the allowed number add no room.
  for (int i = 0; i < size.slots; ++i) {
    if (i >= std::ssize(slots)) {
      room += size.capacity;
    } else if (isOf(*slots[i], dish->category, dish->id)) {
      room += std::max(0, size.capacity - slots[i]->count);
    }
  }
  return room >= portions;
}

int FoodStorageManager::addFood(const FoodInfo* dish, int portions, int floor) {
  const Size size = sizeOf(floor);
  Slots& slots = m_slots.at(floor);
  std::ranges::sort(slots, compareIndex);
  int left = portions;
  // Stopping at left == 0 avoids opening a slot with nothing to put in, and keeps the upper bound
  // of the clamp below from falling under its lower one.
  for (int i = 0; i < size.slots && left > 0; ++i) {
    // The list grows by at most one slot per step, so i meets its length exactly. With a capacity
    // of 20 and one slot holding 15, 30 portions go in as 5, 20 and 5, if three slots are allowed.
    if (i == std::ssize(slots)) {
      auto* slot = engine::make<FoodStorageInfo>();
      slot->category = dish->category;
      slot->foodId = dish->id;
      slot->idx = dish->idx;
      slots.emplace_back(slot);
    }
    FoodStorageInfo& slot = *slots[i];
    if (!isOf(slot, dish->category, dish->id)) continue;
    // A slot may hold more than its capacity, when a whale has left.
    const int put = std::clamp(size.capacity - slot.count, 0, left);
    slot.count += put;
    left -= put;
  }
  // New slots were appended at the end and counts have changed, so the order is restored.
  std::ranges::sort(slots, compareIndex);
  return portions - left;
}

bool FoodStorageManager::minusFoodStorage(int category, int foodId, int portions, int floor) {
  // The total is checked before anything is taken, so a failure leaves each slot as it was.
  if (getQuantity(category, foodId, floor) < portions) return false;
  Slots& slots = m_slots.at(floor);
  std::ranges::sort(slots, compareIndex);
  // Going backwards meets the smallest slot of the dish first. Taking 12 from 20, 20 and 5 empties
  // the 5 and takes 7 from the second slot, which leaves 20 and 13. Once portions is 0, further
  // slots lose nothing.
  for (auto slot = slots.rbegin(); slot != slots.rend(); ++slot) {
    if (!isOf(**slot, category, foodId)) continue;
    const int taken = std::min((*slot)->count, portions);
    (*slot)->count -= taken;
    portions -= taken;
  }
  // Emptied slots are removed only after the loop, because erasing inside it would invalidate the
  // iterators.
  std::erase_if(slots, [](const auto& slot) { return slot->count < 1; });
  return true;
}

void FoodStorageManager::takeOut(FoodStorageInfo* slot, int portions, int floor) {
  slot->count -= portions;
  if (slot->count < 1) std::erase(m_slots.at(floor), slot);
}

void FoodStorageManager::gather(int floor) {
  const int capacity = sizeOf(floor).capacity;
  Slots& slots = m_slots.at(floor);
  // Brings slots of one dish next to each other, so the loop can handle each dish as one run from
  // first to end.
  std::ranges::sort(slots, compareIndex);
  for (auto first = slots.begin(); first != slots.end();) {
    const auto end = std::find_if(first, slots.end(), [&](const auto& slot) {
      return !isOf(*slot, (*first)->category, (*first)->foodId);
    });
    // What is too much for a slot since a whale has left stays together.
    const auto notFull = std::find_if(first, end, [&](const auto& slot) { return slot->count < capacity; });
    // The slots that aren't full are added up and dealt out again from the front. With a capacity
    // of 20, counts of 25, 12, 6 and 5 keep the 25, and the other 23 become 20, 3 and 0; the empty
    // one is erased at the end.
    int rest = 0;
    for (auto slot = notFull; slot != end; ++slot) rest += (*slot)->count;
    for (auto slot = notFull; slot != end; ++slot) {
      (*slot)->count = std::min(rest, capacity);
      rest -= (*slot)->count;
    }
    first = end;
  }
  std::erase_if(slots, [](const auto& slot) { return slot->count < 1; });
}

int FoodStorageManager::fillFromTables(int floor) {
  const int capacity = sizeOf(floor).capacity;
  // Small rests go first, so that tables become free.
  if (Shop* shop = ownFloor(floor)) shop->sortFoodTableList();
  int filled = 0;
  // Only dishes that already have a slot are filled up; no new slot is opened here.
  for (const auto& slot : m_slots.at(floor)) {
    const FoodInfo* recipe = recipeOf(*slot, floor);
    if (!recipe || slot->count >= capacity) continue;
    // Asks for no more than the gap, and counts what really came, which can be less when the
    // tables hold little.
    const int portions = recipe->fetchFood2(capacity - slot->count);
    slot->count += portions;
    filled += portions;
  }
  return filled;
}

// --- The server's text ---

std::string FoodStorageManager::foodStorageInfoToXml2(int floor) const {
  const StateLine root(ROOT, 0);
  std::string text = root.opening();
  for (const auto& slot : m_slots.at(floor)) {
    // The list can't hold empty slots according to its rule, and reading would drop them as well.
    if (slot->count < 1) continue;
    text += StateLine(SLOT, 1)
                .add(SLOT_BOOK, slot->category)
                .add(SLOT_DISH, slot->foodId)
                .add(SLOT_PORTIONS, slot->count)
                .whole();
  }
  return text + root.closing();
}

bool FoodStorageManager::foodStorageInfoToObj(const std::string& text, int floor) {
  const StateText state(text, ROOT);
  if (!state.isReadable()) return state.isEmpty();
  // The new slots are collected apart and replace the old ones only at the end, once the whole
  // text has been gone through.
  Slots slots;
  for (const StateElement& record : state.root().children(SLOT)) {
    const int category = record.number(SLOT_BOOK);
    const int foodId = record.number(SLOT_DISH);
    const int count = record.number(SLOT_PORTIONS);
    const FoodInfo* recipe =
        m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(category, foodId, floor);
    // A dish that the cook book doesn't know is left out, as its place in the book is needed for
    // sorting.
    if (!recipe || count < 1) continue;
    auto* slot = engine::make<FoodStorageInfo>();
    slot->category = category;
    slot->foodId = foodId;
    // The text has only category, dish and portions, so the place comes from the recipe.
    slot->idx = recipe->idx;
    slot->count = count;
    slots.emplace_back(slot);
  }
  m_slots.at(floor) = std::move(slots);
  return true;
}

// --- Requests ---

Request* FoodStorageManager::fillUpStorage(int floor) {
  return sendSigned(11100, RequestFields().user().earnings(11100, {.withStorage = true, .floor = floor}));
}

Request* FoodStorageManager::updateFoodStorage(int category, int foodId, int count, int floor) {
  // The slots are written into the request here. A caller must therefore have changed them
  // already; an answer doesn't bring the list up to date.
  return sendSigned(6018, RequestFields()
                              .user()
                              .add("category", category)
                              .add("foodId", foodId)
                              .add("cnt", count)
                              .add("floor", floor)
                              .state("foodStorageInfo", foodStorageInfoToXml2(floor)));
}

Request* FoodStorageManager::CookingMove(const CookingInfo* cooking, int foodCnt, int foodLevel,
                                         int bonusExp) {
  RequestFields fields;
  fields.user()
      .add("chefId", cooking->chefId)
      .add("slotId", cooking->slotId)
      .add("foodCnt", foodCnt)
      .add("foodLevel", foodLevel)
      .add("bonusExp", bonusExp);
  m_kelpmoor->tutorialManager->tellNext(fields, rules::FILL_STORAGE);
  // This request carries the slots of floor 0; CafeCookingMove is its counterpart for floor 1.
  return sendSigned(6023, fields.state("foodStorageInfo", foodStorageInfoToXml2(0)));
}

Request* FoodStorageManager::CafeCookingMove(const CookingInfo* cooking, int foodCnt, int pantryItem,
                                             int bonusExp) {
  return sendSigned(16019, RequestFields()
                               .user()
                               .add("chefId", cooking->chefId)
                               .add("slotId", cooking->slotId)
                               .add("foodCnt", foodCnt)
                               .add("bonusExp", bonusExp)
                               .add("pantryItem", pantryItem)
                               .state("foodStorageInfo", foodStorageInfoToXml2(1)));
}

Request* FoodStorageManager::CookingMoveAll(const std::vector<CookingMoveInfo>& moves, int exp,
                                            const std::array<int, 3>& pantryItems, int floor, int bonusExp) {
  RequestFields fields;
  fields.user();
  // Each chef becomes one chefInfo element. Portions of 5, 3 and 8 give a slotCnt of 3 and a
  // foodCnt of "5,3,8".
  for (const CookingMoveInfo& move : moves) {
    std::string portions;
    for (const int count : move.foodCnt) portions += (portions.empty() ? "" : ",") + std::to_string(count);
    fields.elements(XmlWriter::writeEleCompleteWithAttributes(
        "chefInfo", 1, {"chefId", "slotCnt", "foodCnt"},
        {std::to_string(move.chefId), std::to_string(move.foodCnt.size()), portions}));
  }
  fields.add("exp", exp).add("floor", floor).add("bonusExp", bonusExp);
  // The three pantry counts are sent for floor 1 only; on floor 0 the argument is ignored.
  if (floor == 1) {
    fields.add("pantryItem1", pantryItems[0])
        .add("pantryItem2", pantryItems[1])
        .add("pantryItem3", pantryItems[2]);
  }
  return sendSigned(6024, fields.state("foodStorageInfo", foodStorageInfoToXml2(floor)));
}
