/*
 * Loads the catalogue of decorations and whales from XML and answers questions about it.
 * Decorations lie in lists by floor, group and category, which InitDecoInfo() fills and the
 * lookups search by id. Most kinds are looked up in the first floor's lists whatever floor is
 * asked for; isPerFloor() names the exceptions. Searches without a floor take the one of the
 * current shop. The last part tells whether something new is for sale, apart for themes and for
 * the tabs.
 */
#include <algorithm>

#include "Kelpmoor.h"
#include "deco/CashierDeco.h"
#include "deco/InteriorInfo.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "rules/Levels.h"
#include "rules/RewardKinds.h"
#include "shop/DataFile.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"

namespace {

// By group and category; none for kinds that are no decoration.
constexpr const char* FILES[DECO_GROUPS][DECO_CATEGORIES] = {
    {"deco00", "deco01", "deco02", "deco03", "deco04", nullptr, "deco06", "deco07"},
    {"deco10", "deco11", "deco12", "deco13", "deco14", "deco15", "deco16", nullptr},
    {nullptr, "deco21", "deco22", "deco23", "deco24", "deco28", nullptr, nullptr},
};

// Builds one entry from its XML node. Numbers come from attributes and texts from child nodes; a
// text that is missing becomes empty, as pugixml's child_value() gives an empty string for it.
engine::Ref<ItemInfo> readItem(const pugi::xml_node& deco, int floor, DecoKind kind, int position) {
  engine::Ref<ItemInfo> item = engine::make<ItemInfo>(floor);
  item->kind = kind;
  read(deco, *item,
       {{"id", &ItemInfo::itemId},
        {"splock", &ItemInfo::spLock},
        {"contentVersion", &ItemInfo::contentVersion}});

  ItemValues& values = item->values;
  read(deco, values,
       {{"exp", &ItemValues::exp},
        {"sp", &ItemValues::sp},
        {"lv", &ItemValues::level},
        {"socialLv", &ItemValues::socialLevel},
        {"gold", &ItemValues::gold},
        {"cash", &ItemValues::cash},
        {"diamond", &ItemValues::diamond},
        {"capacity", &ItemValues::capacity},
        {"chefId", &ItemValues::chefId},
        {"type", &ItemValues::type},
        {"event", &ItemValues::event},
        {"theme", &ItemValues::theme},
        {"special", &ItemValues::special},
        {"version", &ItemValues::version},
        {"height", &ItemValues::height},
        {"clip_x", &ItemValues::clipX},
        {"clip_y", &ItemValues::clipY},
        {"clip_w", &ItemValues::clipW},
        {"clip_h", &ItemValues::clipH}});
  // The first floor has no manager.
  if (floor == 1) read(deco, values, {{"mgrLv", &ItemValues::mgrLevel}});
  // The place in its own list, counted from 0, and not the id.
  values.position = position;
  // Not the file's number as it stands: whoever reads exp from the catalogue gets what the rules
  // make of it, and mustn't apply them a second time.
  values.exp = rules::expOfPurchase(values.exp);
  values.name = deco.child_value("name");
  values.name2 = deco.child_value("name2");
  values.res = deco.child_value("res");
  values.ccbi = deco.child_value("ccbi");
  return item;
}

Records<ItemInfo> readItems(const pugi::xml_node& section, int floor, DecoKind kind) {
  Records<ItemInfo> items;
  for (const pugi::xml_node& deco : section.children("deco")) {
    // The size before adding is the new entry's position: 0 for the first, 1 for the second.
    items.push_back(readItem(deco, floor, kind, static_cast<int>(items.size())));
  }
  return items;
}

// Ovens, counters and what only the second floor has are other things on each floor.
constexpr bool isPerFloor(DecoKind kind) {
  // In group 2, categories from 2 up have lists of their own on each floor, while {2, 1} is looked
  // up on the first floor like a chair.
  return kind == OVEN || kind == CASHIER || (kind.group == 2 && kind.category >= 2);
}

int shownFloor() {
  const Shop* shop = m_kelpmoor->getShop();
  // Without a shop the first floor counts, so lookups also work before there is one.
  return shop ? shop->getFloor() : 0;
}

// Goes through the list from the front, so the first of two equal ids wins. Gives null when there
// is none.
template <class Item>
Item* findPlaced(const std::vector<engine::Ref<Item>>& items, int id) {
  const auto found = std::ranges::find(items, id, &Item::itemId);
  return found == items.end() ? nullptr : found->get();
}

// --- What is new ---

// Of a theme that fits. Takeout stands don't count for themes.
template <class Fits>
bool hasNew(const ShopInfoManager& catalogue, Fits fits) {
  // Looks at the first floor's lists only, in each group up to the category before TOGO_TABLE's,
  // and stops at the first hit.
  for (int group = 0; group < DECO_GROUPS; ++group) {
    for (int category = 0; category < TOGO_TABLE.category; ++category) {
      for (const auto& item : catalogue.items(0, {group, category})) {
        if (item->isNew() && fits(item->values.theme)) return true;
      }
    }
  }
  return false;
}

}  // namespace

// --- Loading ---

bool ShopInfoManager::InitDecoInfo() {
  for (int group = 0; group < DECO_GROUPS; ++group) {
    for (int category = 0; category < DECO_CATEGORIES; ++category) {
      // Kinds without a file keep their lists as they are.
      if (!FILES[group][category]) continue;
      const DataFile file(std::string("deco/") + FILES[group][category] + "_info.xml");
      const pugi::xml_node root = file.child("root");
      // One file holds both floors, each in a section of its own. A section that isn't there gives
      // an empty list, since a missing pugixml node has no children.
      m_items[0][group][category] = readItems(root.child("decoInfo"), 0, {group, category});
      m_items[1][group][category] = readItems(root.child("decoInfo2"), 1, {group, category});
      // Ends the loading at the first file that can't be read; the lists read before it stay
      // filled.
      if (!file.isReadable()) return false;
    }
  }
  return true;
}

bool ShopInfoManager::InitWhaleInfo() {
  const DataFile file("deco/deco05_info.xml");
  // The rows are added one by one below, so a second loading would double them without this.
  m_whales.clear();
  for (const pugi::xml_node& node : file.child("whaleInfo").children("whale")) {
    WhaleInfo& whale = m_whales.emplace_back();
    read(node, whale,
         {{"id", &WhaleInfo::id},
          {"cash", &WhaleInfo::cash},
          {"gift_card", &WhaleInfo::giftCard},
          {"price", &WhaleInfo::price},
          {"exp", &WhaleInfo::exp},
          {"sp", &WhaleInfo::sp}});
    whale.price2 = node.attribute("price2").as_float();
    whale.name = node.child_value("name");
    whale.name2 = node.child_value("name2");
    whale.ccbi = node.child_value("ccbi");
  }
  return file.isReadable();
}

// --- Lookups ---

const ItemInfo* ShopInfoManager::getItemInfoById(int floor, DecoKind kind, int id) const {
  // Other kinds fall back to floor 0, so the same entry is found from either floor.
  return findPlaced(items(isPerFloor(kind) ? floor : 0, kind), id);
}

const ItemInfo* ShopInfoManager::getItemInfoById(DecoKind kind, int id) const {
  return getItemInfoById(shownFloor(), kind, id);
}

const ItemInfo* ShopInfoManager::getItemInfoByReward(int code, int id) const {
  const int kind = rules::decorationOf(code);
  // The rules give group and category as one number of two digits: 23 means group 2, category 3.
  return getItemInfoById({kind / 10, kind % 10}, id);
}

bool ShopInfoManager::getItemInfo(int floor, ItemInfo* item) const {
  const ItemInfo* entry = getItemInfoById(floor, item->kind, item->itemId);
  // Only the values are copied; floor, kind, id and skin of the item stay its own. If the
  // catalogue doesn't have it, the item is unchanged and the answer is false.
  if (entry) item->values = entry->values;
  return entry;
}

bool ShopInfoManager::getItemInfo(ItemInfo* item) const {
  return getItemInfo(shownFloor(), item);
}

int ShopInfoManager::getGoldSell(const InteriorInfo& item) const {
  const ItemInfo* entry = getItemInfoById({item.group, item.category}, item.id);
  // An item the catalogue doesn't know sells for nothing, so callers needn't check first.
  return entry ? entry->getGoldSell(item.grade) : 0;
}

int ShopInfoManager::getVersion(const InteriorInfo& item) const {
  const ItemInfo* entry = getItemInfoById({item.group, item.category}, item.id);
  return entry ? entry->values.version : 0;
}

const WhaleInfo* ShopInfoManager::getWhaleInfo(int position) const {
  return rowAt(m_whales, position);
}

void ShopInfoManager::setSkin(DecoKind kind, int id, int skin) const {
  // The list holds references to its entries, so this const method can change one. The skin is
  // then set for everybody who uses that entry, and an unknown id is passed over.
  if (ItemInfo* entry = findPlaced(items(0, kind), id)) entry->skin = skin;
}

OvenDeco* ShopInfoManager::getOvenDeco(const Shop* shop, int id) {
  // Searches what stands in the shop, not the catalogue; null without a shop or without such an
  // id.
  return shop ? findPlaced(shop->ovenList, id) : nullptr;
}

PetHouse* ShopInfoManager::getPetHouse(const Shop* shop, int id) {
  return shop ? findPlaced(shop->petHouseList, id) : nullptr;
}

CashierDeco* ShopInfoManager::getCashierDeco(const Shop* shop, int id) {
  return shop ? findPlaced(shop->cashierList, id) : nullptr;
}

// --- What is new ---

bool ShopInfoManager::checkNewTheme() const {
  // Items outside themes have theme 0, and checkNew2() counts those, so no new item is reported by
  // both.
  return hasNew(*this, [](int theme) { return theme > 0; });
}

bool ShopInfoManager::checkNewTheme(int theme) const {
  return hasNew(*this, [theme](int itsTheme) { return itsTheme == theme; });
}

bool ShopInfoManager::checkNew() const {
  return checkNew(0, 0) || checkNew(1, 0);
}

bool ShopInfoManager::checkNew(int tab, int floor) const {
  // Food and takeout tables are searched on the first floor, whatever floor was asked for.
  if (tab == 0) return checkNew2(FOOD_TABLE, 0) || checkNew2(TOGO_TABLE, 0);
  if (tab == 2) return checkNew2(FENCE, floor);
  if (tab != 1) return false;
  // Relies on the categories of group 1 following each other from CHAIR to WALL; one placed
  // outside that range would go unnoticed.
  for (int category = CHAIR.category; category <= WALL.category; ++category) {
    if (checkNew2({1, category}, floor)) return true;
  }
  return false;
}

bool ShopInfoManager::checkNew2(DecoKind kind, int floor) const {
  // Those of a theme count for their theme.
  return std::ranges::any_of(items(floor, kind),
                             [](const ItemInfo* item) { return item->isNew() && item->values.theme == 0; });
}
