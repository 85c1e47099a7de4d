/*
 * Counts the furniture that the player owns but hasn't placed, and turns it into the server's text
 * and back. SHELVES and m_lists go together by index: row n says what list n holds and what its
 * element is called, so the two must have the same length. Lookups and changes find their list
 * through shelfOf(), whose answer for backgrounds depends on the floor that is shown. add() and
 * subtract() mark the restaurant, so that its next save includes the storage.
 */
#include "shop/StorageManager.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "network/XmlWriter.h"
#include "rules/Furniture.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/StateText.h"

namespace {

constexpr StateName ROOT{"storageInfo", "di"};
// No floor has this number, so it can't be mistaken for one.
constexpr int EITHER_FLOOR = -1;

// What can be stored, in the order in which it is written.
constexpr struct Shelf {
  DecoKind kind;
  // Only BACKGROUND is split by floor: it has two rows, so what belongs to floor 0 and to floor 1
  // is stored apart.
  int floor;
  // A null first name means that the old dialect hasn't got this kind.
  StateName element;
} SHELVES[] = {
    {FOOD_TABLE, EITHER_FLOOR, {"foodTable", "ft"}},
    {CHAIR, EITHER_FLOOR, {"chair", "ch"}},
    {TABLE, EITHER_FLOOR, {"table", "ta"}},
    {FLOOR_ACC, EITHER_FLOOR, {"floorAcc", "fc"}},
    {CLEANER, EITHER_FLOOR, {nullptr, "cl"}},
    {TOGO_TABLE, EITHER_FLOOR, {nullptr, "tg"}},
    {FLOOR_TILE, EITHER_FLOOR, {"floorTile", "ti"}},
    {WALL_ACC, EITHER_FLOOR, {"wallAcc", "wc"}},
    {FLOOR, EITHER_FLOOR, {"floor", "fl"}},
    {WALL, EITHER_FLOOR, {"wall", "wa"}},
    {FENCE, EITHER_FLOOR, {"fence", "fe"}},
    {BACKGROUND, 0, {"bg", "ba"}},
    {BACKGROUND, 1, {"stair", "st"}},
    {DOOR, EITHER_FLOOR, {"door", "do"}},
    {OUTER_WALL, EITHER_FLOOR, {"outerWall", "ow"}},
    {OUTER_WALL_ACC, EITHER_FLOOR, {"outerWallAcc", "oc"}},
};

// A covering that nobody has paid for yet lies on the old one, which is stored then for the player alone.
int countUnderUnpaid(const Shelf& shelf, const InteriorInfo& stored) {
  constexpr DecoKind coverings[] = {FLOOR, WALL, FENCE, BACKGROUND, DOOR, OUTER_WALL};
  if (std::ranges::find(coverings, shelf.kind) == std::end(coverings)) return 0;
  int count = 0;
  for (const int floor : {0, 1}) {
    const Shop* shop = ownFloor(floor);
    // Skips a floor that doesn't exist and, for backgrounds, the one that this shelf isn't for.
    if (!shop || (shelf.floor != EITHER_FLOOR && shelf.floor != floor)) continue;
    const Covering covering = shop->getCovering(shelf.kind);
    // Adds 1 where an unpaid covering lies on a paid one of this very id and grade. Both floors
    // may have the same wallpaper underneath, so the result can be 2.
    count += !covering.isPaid() && covering.paidId == stored.id && covering.paidGrade == stored.grade;
  }
  return count;
}

int shownFloor() {
  return ownRestaurant() ? ownRestaurant()->shownFloor : 0;
}

// The place of the kind's list; -1 for what can't be stored.
int shelfOf(DecoKind kind) {
  // The first row that fits is the only one: a kind has a single row, or one for each floor.
  for (int i = 0; i < static_cast<int>(std::size(SHELVES)); ++i) {
    const auto& shelf = SHELVES[i];
    if (shelf.kind == kind && (shelf.floor == EITHER_FLOOR || shelf.floor == shownFloor())) return i;
  }
  return -1;
}

// Doors and outer walls can be reached only from floor 1. On the other floor, lookups by id and
// checks for new things act as if none were stored.
bool isOutOfReach(DecoKind kind) {
  return (kind == DOOR || kind == OUTER_WALL || kind == OUTER_WALL_ACC) && shownFloor() != 1;
}

// The next save of the layout carries the storage too.
void markChanged() {
  if (Restaurant* own = ownRestaurant()) own->storageChanged = true;
}

// Three of id 12 in grade 1 on the food table shelf become <ft i='12' g='1' c='3' /> on a line of
// its own.
std::string lineOf(const char* element, const InteriorInfo& info, int count) {
  return std::string("\t<") + element + " i='" + itoa(info.id) + "' g='" + itoa(info.grade) + "' c='" +
         itoa(count) + "' />\n";
}

}  // namespace

void StorageManager::Init() {
  m_lists = {};
}

// --- Lookups ---

const InteriorList& StorageManager::listOf(DecoKind kind) const {
  // Lasts as long as the program, so a reference to it can be returned for kinds that have no
  // shelf.
  static const InteriorList none;
  const int shelf = shelfOf(kind);
  return shelf < 0 ? none : m_lists[shelf];
}

InteriorInfo* StorageManager::getStorageInfo(DecoKind kind, int id, int grade) const {
  return isOutOfReach(kind) ? nullptr : listOf(kind).find(id, grade);
}

InteriorInfo* StorageManager::getStorageInfo(DecoKind kind, int position) const {
  return listOf(kind).at(position);
}

int StorageManager::getCnt(DecoKind kind, int id, int grade) const {
  const InteriorInfo* info = getStorageInfo(kind, id, grade);
  return info ? info->cnt : 0;
}

// Adds up all grades, from 0 to the best one inclusive.
int StorageManager::getCnt(DecoKind kind, int id) const {
  int sum = 0;
  for (int grade = 0; grade <= rules::BEST_FURNITURE; ++grade) sum += getCnt(kind, id, grade);
  return sum;
}

int StorageManager::getMaxGrade(DecoKind kind, int id) const {
  // Searches from the best grade down; -1 means that none of this id is stored.
  int grade = rules::BEST_FURNITURE;
  while (grade >= 0 && !getStorageInfo(kind, id, grade)) --grade;
  return grade;
}

// --- In and out ---

void StorageManager::add(DecoKind kind, int id, int grade, int count, bool isNew) {
  const int shelf = shelfOf(kind);
  if (shelf < 0) return;
  // The mark is set on the entry that takes the pieces, also to false, so a later add() can clear
  // it.
  m_lists[shelf].add(kind, id, grade, count)->isNew = isNew;
  markChanged();
}

bool StorageManager::subtract(DecoKind kind, int id, int grade, int count) {
  InteriorInfo* info = getStorageInfo(kind, id, grade);
  // All or nothing: with 2 stored and 3 wanted, nothing is taken.
  if (!info || info->cnt < count) return false;
  info->cnt -= count;
  // An entry that reaches 0 is removed, so that lookups find only what is really there.
  if (info->cnt == 0) m_lists[shelfOf(kind)].remove(info);
  markChanged();
  return true;
}

// --- The server's text ---

std::string StorageManager::storageInfoToXml2() const {
  std::string text = XmlWriter::writeEleName(ROOT.today, 0, 0);
  for (std::size_t shelf = 0; shelf < m_lists.size(); ++shelf) {
    for (const auto& info : m_lists[shelf]) {
      // The server is told only what is stored for good. If the one piece stored lies under an
      // unpaid covering, 1 - 1 = 0 and no line is written.
      const int count = info->cnt - countUnderUnpaid(SHELVES[shelf], *info);
      if (count > 0) text += lineOf(SHELVES[shelf].element.today, *info, count);
    }
  }
  return text + XmlWriter::writeEleName(ROOT.today, 0, 1);
}

bool StorageManager::storageInfoToObj(const std::string& text) {
  const StateText state(text, ROOT);
  // An empty text is a success that leaves the storage as it was; a damaged one or one of another
  // kind is a failure and changes nothing either.
  if (!state.isReadable()) return state.isEmpty();
  decltype(m_lists) lists;
  // Declared outside the loops because read() keeps a field whose attribute is missing in the old
  // dialect. There, an element without a grade takes over that of the element before it; in
  // today's dialect it gets 0.
  int id = 0;
  int grade = 0;
  int count = 0;
  for (std::size_t shelf = 0; shelf < lists.size(); ++shelf) {
    const auto& [kind, floor, element] = SHELVES[shelf];
    for (const StateElement& stored : state.root().children(element)) {
      stored.read({"id", "i"}, id);
      stored.read({"grade", "g"}, grade);
      stored.read({"cnt", "c"}, count);
      auto* info = engine::make<InteriorInfo>(kind.group, kind.category, id);
      info->grade = grade;
      info->cnt = count;
      lists[shelf].insert(info);
    }
  }
  // Replaces the whole storage instead of adding to it. The restaurant isn't marked as changed,
  // since this came from the server.
  m_lists = std::move(lists);
  return true;
}

// --- What is new ---

bool StorageManager::checkNew() const {
  return checkNew(0) || checkNew(1);
}

bool StorageManager::checkNew(int group) const {
  for (int category = 0; category < DECO_CATEGORIES; ++category) {
    // Stops at the first category that has something new.
    if (checkNew2({group, category})) return true;
  }
  return false;
}

bool StorageManager::checkNew2(DecoKind kind) const {
  if (isOutOfReach(kind)) return false;
  // The list holds references, so get() is applied first and isNew is read from the entry. For
  // backgrounds only the list of the shown floor is searched.
  return std::ranges::any_of(listOf(kind), &InteriorInfo::isNew, &engine::Ref<InteriorInfo>::get);
}
