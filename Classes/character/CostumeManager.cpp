/*
 * Reads the staff's wardrobes from XML, looks pieces up in them and sends the server what the
 * staff wears. Init fills one wardrobe per chef, and one per gender for cashiers, servers,
 * managers and the chefs of floor 1. Every lookup goes through clothes, which picks the list for a
 * kind, character, part, gender and floor. The lists own their records and lookups hand out plain
 * pointers, so reading the files again ends the life of those pointers. Each list is sorted by
 * level, which the lookups by id and by index rely on.
 */
#include "character/CostumeManager.h"

#include <algorithm>
#include <pugixml.hpp>

#include "Kelpmoor.h"
#include "character/server/ServerInfo.h"
#include "common/QtUtil.h"
#include "deco/CashierDeco.h"
#include "deco/OvenDeco.h"
#include "engine/system/Log.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"

namespace {

constexpr int XMAS_COSTUME = 300;

// How each part's list is called, by CostumePart.
constexpr const char* LISTS[COSTUME_PARTS][2] = {
    {"bustList", "bustInfo"}, {"faceList", "faceInfo"}, {"hairList", "hairInfo"}, {"accList", "accInfo"}};

// Faces and hair are as old as the game, whatever a file says.
bool hasVersion(int part) {
  return part == PART_BUST || part == PART_ACC;
}

// An attribute that is absent reads as 0, so a piece needs to list only the price it has.
CostumeInfo* readCostume(int part, const pugi::xml_node& entry) {
  auto* costume = engine::make<CostumeInfo>();
  costume->id = entry.attribute("id").as_int();
  costume->diamond = entry.attribute("diamond").as_int();
  costume->cash = entry.attribute("cash").as_int();
  costume->gold = entry.attribute("gold").as_int();
  costume->exp = entry.attribute("exp").as_int();
  costume->lv = entry.attribute("lv").as_int();
  if (hasVersion(part)) costume->version = entry.attribute("version").as_int();
  xml::read(entry, "name", costume->name);
  xml::read(entry, "name2", costume->name2);
  xml::read(entry, "png", costume->png);
  xml::read(entry, "arm1", costume->arm1);
  xml::read(entry, "arm2", costume->arm2);
  return costume;
}

}  // namespace

const std::string& CostumeInfo::getName() const {
  return m_kelpmoor->isKorean() ? name : name2;
}

// --- Reading ---

bool CostumeManager::read(const std::string& file, Wardrobe& wardrobe) {
  pugi::xml_document document;
  const std::string path = "info/character/" + file;
  // pugixml copies the text in load_string, so the temporary string may go once the condition is
  // done.
  if (!document.load_string(QtUtil::getStringFromFile(path).c_str())) {
    engine::log("%s can't be read: somebody has nothing to wear", path.c_str());
    return false;
  }
  for (int part = 0; part < COSTUME_PARTS; ++part) {
    const auto& [list, entry] = LISTS[part];
    Clothes& clothes = wardrobe[part];
    // Adds to what is there, so the callers empty the wardrobe first. A list that the file lacks
    // simply yields no entries, and read still succeeds.
    for (const pugi::xml_node& node : document.document_element().child(list).children(entry)) {
      clothes.push_back(readCostume(part, node));
    }
    // Stable, so pieces of the same level keep the file's order. Positions passed to
    // getCostumeInfo2 count in this order, not in the file's.
    std::ranges::stable_sort(clothes, {}, [](const auto& costume) { return costume->lv; });
  }
  return true;
}

bool CostumeManager::readBoth(const std::string& staff, const std::string& ending, Wardrobes& wardrobes) {
  wardrobes = {};
  // The names are put together as in cashier_m_info.xml and cashier_w_info.xml. If the first can't
  // be read, the second isn't tried and its wardrobe stays empty.
  return read(staff + "_m_" + ending, wardrobes[MALE]) && read(staff + "_w_" + ending, wardrobes[FEMALE]);
}

bool CostumeManager::readChefs() {
  for (std::size_t chef = 0; chef < m_chefs.size(); ++chef) {
    m_chefs[chef] = {};
    // The 0 is part of the name, so chef 3 reads chef_03_info.xml. The first failure ends the
    // loop, and the chefs after it are not read.
    if (!read("chef_0" + std::to_string(chef) + "_info.xml", m_chefs[chef])) return false;
  }
  return true;
}

bool CostumeManager::Init() {
  // The results are collected before they are judged, so one group that fails doesn't keep the
  // others from being read. The server's second file dresses the chefs of floor 1.
  const bool read[] = {
      readChefs(), readBoth("cashier", "info.xml", m_cashiers), readBoth("server", "info.xml", m_servers),
      readBoth("server", "info2.xml", m_cafeChefs), readBoth("manager", "info.xml", m_managers)};
  return std::ranges::all_of(read, std::identity());
}

// --- Looking up ---

const CostumeManager::Clothes* CostumeManager::clothes(int kind, int characterId, int part, int gender,
                                                       int floor) const {
  if (part < 0 || part >= COSTUME_PARTS) return nullptr;
  // Anything but MALE counts as FEMALE, which keeps the index within the two wardrobes.
  const int who = gender == MALE ? MALE : FEMALE;
  switch (kind) {
    case KIND_CHEF:
      // On floor 1 chefs share a wardrobe by gender and characterId plays no part. On other floors
      // each chef has one of their own, and gender plays none.
      if (floor == 1) return &m_cafeChefs[who][part];
      if (characterId < 0 || characterId >= static_cast<int>(m_chefs.size())) return nullptr;
      return &m_chefs[characterId][part];
    case KIND_CASHIER:
      return &m_cashiers[who][part];
    case KIND_SERVER:
      return &m_servers[who][part];
    case KIND_MANAGER:
      return &m_managers[who][part];
    default:
      // Pets and guests end up here, as they have no wardrobe.
      return nullptr;
  }
}

const CostumeInfo* CostumeManager::getCostumeInfo(int kind, int characterId, int part, int costumeId,
                                                  int gender, int floor) const {
  const Clothes* list = clothes(kind, characterId, part, gender, floor);
  if (!list || list->empty()) return nullptr;
  // Of two with the same id the higher level counts.
  const auto found = std::find_if(list->rbegin(), list->rend(),
                                  [&](const auto& costume) { return costume->id == costumeId; });
  // The search runs from the end of the list sorted by level: with id 7 at lv 2 and again at lv 5,
  // the one at lv 5 is found. An unknown id gives the first piece, the one with the lowest level,
  // so null only means that there is no list or an empty one.
  return found == list->rend() ? list->front() : *found;
}

const CostumeInfo* CostumeManager::getCostumeInfo(const CharacterInfo& who, int part, int costumeId) const {
  return getCostumeInfo(who.kind, who.getId(), part, costumeId, who.gender, who.getFloor());
}

const CostumeInfo* CostumeManager::getCostumeInfo2(int kind, int characterId, int part, int index, int gender,
                                                   int floor) const {
  const Clothes* list = clothes(kind, characterId, part, gender, floor);
  // Takes a position and not an id, and unlike the lookup by id it has no fallback: an index
  // outside the list gives null, so a caller can count up until then.
  return list && index >= 0 && index < static_cast<int>(list->size()) ? (*list)[index].get() : nullptr;
}

// Shared by the getters below, which differ only in the member they pass. The floor is the one
// shown in the player's own restaurant, or 0 without one, and matters only for chefs. No costume
// gives 0, but an unknown id gives the value of the list's first piece.
int CostumeManager::valueOf(int CostumeInfo::*value, int kind, int characterId, int part, int costumeId,
                            int gender) const {
  const Restaurant* own = ownRestaurant();
  const CostumeInfo* costume =
      getCostumeInfo(kind, characterId, part, costumeId, gender, own ? own->shownFloor : 0);
  return costume ? costume->*value : 0;
}

int CostumeManager::getPriceDiamond(int kind, int characterId, int part, int costumeId, int gender) const {
  return valueOf(&CostumeInfo::diamond, kind, characterId, part, costumeId, gender);
}

int CostumeManager::getPriceCash(int kind, int characterId, int part, int costumeId, int gender) const {
  return valueOf(&CostumeInfo::cash, kind, characterId, part, costumeId, gender);
}

int CostumeManager::getPriceGold(int kind, int characterId, int part, int costumeId, int gender) const {
  return valueOf(&CostumeInfo::gold, kind, characterId, part, costumeId, gender);
}

int CostumeManager::getExp(int kind, int characterId, int part, int costumeId, int gender) const {
  return valueOf(&CostumeInfo::exp, kind, characterId, part, costumeId, gender);
}

int CostumeManager::getVersion(int kind, int characterId, int part, int costumeId, int gender) const {
  return valueOf(&CostumeInfo::version, kind, characterId, part, costumeId, gender);
}

bool CostumeManager::checkXmasCostume() const {
  const Shop* shop = ownFloor();
  if (!shop) return false;
  // Owning it is enough, it needn't be worn. The same id is looked for among busts and
  // accessories, and one hit in either will do.
  const auto owns = [](const CharacterInfo& who) {
    return std::ranges::count(who.ownedBust, XMAS_COSTUME) + std::ranges::count(who.ownedAcc, XMAS_COSTUME) >
           0;
  };
  // Asks the chefs, cashiers and servers of this one floor; managers are left out. The first owner
  // found ends the search.
  return std::ranges::any_of(shop->ovenList, [&](const auto& oven) { return owns(*oven->chef); }) ||
         std::ranges::any_of(shop->cashierList,
                             [&](const auto& counter) { return owns(*counter->cashier); }) ||
         std::ranges::any_of(shop->serverList, [&](const auto& server) { return owns(*server); });
}

// --- Saving ---

std::string CostumeManager::looksOf(int kind, const Shop* shop) {
  const ShopInfoManager& catalogue = *m_kelpmoor->shopInfoManager;
  switch (kind) {
    case KIND_CHEF:
      return catalogue.chefInfoToXml2(shop);
    case KIND_CASHIER:
      return catalogue.cashierInfoToXml2(shop);
    case KIND_SERVER:
      return catalogue.serverInfoToXml2(shop);
    case KIND_MANAGER:
      // The manager's looks are the only ones written without a shop.
      return catalogue.managerInfoToXml2();
    default:
      return {};
  }
}

// Needs the player's own restaurant to be there, as it is used unchecked. The message describes
// the floor being shown, so it has to be sent before the player changes floors.
Request* CostumeManager::updateCostume(int kind) {
  const Restaurant& own = *ownRestaurant();
  const Shop* shop = own.shown();
  RequestFields fields;
  fields.user().add("floor", own.shownFloor).add("characterType", kind);
  if (kind == KIND_CASHIER) {
    for (const auto& counter : shop->cashierList) {
      const CashierInfo& cashier = *counter->cashier;
      // The cashier with id 0 goes out as cashier1Costume and any other as cashier2Costume. The
      // value is the number of the special set, 0 when they wear none.
      fields.add(cashier.getId() == 0 ? "cashier1Costume" : "cashier2Costume", cashier.checkSpecialCostume());
    }
  }
  // The looks are written for the kind on the shown floor, not for a single character, so the
  // caller needn't say who has changed clothes.
  return sendSigned(1094, fields.state("characterInfo", looksOf(kind, shop)));
}
