/*
 * Turns the staff of a floor into the texts the server keeps and back again: looks, wardrobes,
 * names and, except for chefs, gender. The reading methods open a text through StateText, find or
 * make the person a record is about and leave the rest to readLook; the writing methods get each
 * record from lookOf. Records may use the long old names or today's short ones when read, but only
 * the short ones are written. Chefs and cashiers have to stand at their ovens and counters
 * already, whereas servers are made anew from the text.
 */
#include <algorithm>
#include <cctype>

#include "Kelpmoor.h"
#include "character/UsualName.h"
#include "character/manager/ManagerInfo.h"
#include "character/server/ServerInfo.h"
#include "deco/CashierDeco.h"
#include "deco/OvenDeco.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "shop/StateText.h"

namespace {

constexpr StateName CHEFS{"chefInfo", "ci"};
constexpr StateName CASHIERS{"cashierInfo", "ci"};
constexpr StateName SERVERS{"serverInfo", "ci"};
constexpr StateName MANAGER{"managerInfo", "c"};
constexpr StateName CHEF{"chef", "c"};
constexpr StateName CASHIER_RECORD{"cashier", "c"};
constexpr StateName SERVER_RECORD{"server", "c"};

constexpr StateName CHEF_ID{"chefId", "i"};
constexpr StateName CASHIER_ID{"cashierId", "i"};
// The old form has no id for servers. Today's id is written but not read back, as serverInfoToObj
// numbers them by their place in the list.
constexpr StateName SERVER_ID{nullptr, "i"};
constexpr StateName SEX{"sex", "x"};
constexpr StateName NAME{"name", "n"};

// What staff wear and own, in the order in which it is owned.
constexpr struct {
  StateName worn, owned;
  int Costume::*piece;
  std::vector<int> CharacterInfo::*pieces;
} PARTS[] = {
    {{"bust", "b"}, {"bustStorage", "bs"}, &Costume::bust, &CharacterInfo::ownedBust},
    {{"face", "f"}, {"faceStorage", "fs"}, &Costume::face, &CharacterInfo::ownedFace},
    {{"hair", "h"}, {"hairStorage", "hs"}, &Costume::hair, &CharacterInfo::ownedHair},
    {{"acc", "a"}, {"accStorage", "as"}, &Costume::acc, &CharacterInfo::ownedAcc},
};

// Keeps the order and takes each piece once, so reading the same text again doesn't lengthen the
// wardrobe.
void own(std::vector<int>& pieces, int piece) {
  if (std::ranges::find(pieces, piece) == pieces.end()) pieces.push_back(piece);
}

// --- Reading ---

// Every number that is followed by a comma or the end; anything else between commas is skipped.
void ownAll(std::vector<int>& pieces, std::string_view list) {
  while (!list.empty()) {
    const std::string_view piece = list.substr(0, list.find(','));
    if (!piece.empty() && std::isdigit(static_cast<unsigned char>(piece[0]))) own(pieces, stateNumber(piece));
    // The last number may have no comma behind it, and then size() + 1 would reach past the end.
    // From "3,,x,7" this loop takes 3 and 7.
    list.remove_prefix(std::min(piece.size() + 1, list.size()));
  }
}

// A value that is there but isn't MALE counts as FEMALE; the default matters only if the attribute
// is absent or empty.
int genderOf(const StateElement& record, int missing) {
  return record.number(SEX, missing) == MALE ? MALE : FEMALE;
}

// Adds to the wardrobe that is already there instead of replacing it. Callers that read a gender
// set it first, so usualNameOf gets a person who has it.
void readLook(const StateElement& record, CharacterInfo& who) {
  for (const auto& part : PARTS) {
    who.costume.*part.piece = record.number(part.worn);
    ownAll(who.*part.pieces, record.text(part.owned));
    // What is worn is owned as well, even if the list in the text leaves it out.
    own(who.*part.pieces, who.costume.*part.piece);
  }
  if (const std::string name = record.textOf(NAME); !name.empty()) who.name = usualNameOf(who).ownOf(name);
}

// --- Writing ---

std::string listOf(const std::vector<int>& pieces) {
  // 3 and 7 become "3,7,"; ownAll copes with the comma at the end.
  std::string list;
  for (const int piece : pieces) list += std::to_string(piece) + ",";
  return list;
}

// A record that already names the person.
std::string lookOf(const CharacterInfo& who, StateLine record) {
  const auto& [bust, face, hair, acc] = PARTS;
  // What is worn goes out as bust, hair, face, acc, but what is owned in the order of PARTS.
  // Merging the loops would change the text.
  for (const auto* part : {&bust, &hair, &face, &acc}) record.add(part->worn, who.costume.*part->piece);
  for (const auto& part : PARTS) record.add(part.owned, listOf(who.*part.pieces));
  return record.opening() + XmlWriter::writeEleCdata(NAME.today, who.getName(), 2) + record.closing();
}

}  // namespace

bool ShopInfoManager::chefInfoToObj(Shop* shop, const std::string& text) const {
  const StateText chefs(text, CHEFS);
  // An empty text succeeds and changes nothing; one that has content but can't be read fails. The
  // other readers here do the same.
  if (!chefs.isReadable()) return chefs.isEmpty();
  for (const StateElement& record : chefs.root().children(CHEF)) {
    if (const OvenDeco* oven = getOvenDeco(shop, record.number(CHEF_ID, -1))) readLook(record, *oven->chef);
  }
  return true;
}

bool ShopInfoManager::cashierInfoToObj(Shop* shop, const std::string& text) const {
  const StateText cashiers(text, CASHIERS);
  if (!cashiers.isReadable()) return cashiers.isEmpty();
  for (const StateElement& record : cashiers.root().children(CASHIER_RECORD)) {
    const CashierDeco* counter = getCashierDeco(shop, record.number(CASHIER_ID, -1));
    // A record whose counter isn't found is passed over without failing the text.
    if (!counter) continue;
    counter->cashier->gender = genderOf(record, FEMALE);
    readLook(record, *counter->cashier);
  }
  return true;
}

bool ShopInfoManager::serverInfoToObj(Shop* shop, const std::string& text) const {
  const StateText servers(text, SERVERS);
  if (!servers.isReadable()) return servers.isEmpty();
  // Only once the text has proved readable, so that an empty or broken one leaves the present
  // servers. The ids below start from 0 because the list is empty here.
  shop->removeServerList();
  for (const StateElement& record : servers.root().children(SERVER_RECORD)) {
    const engine::Ref<ServerInfo> server = engine::make<ServerInfo>();
    server->setId(static_cast<int>(shop->serverList.size()));
    server->shop = shop;
    server->gender = genderOf(record, MALE);
    readLook(record, *server);
    shop->serverList.push_back(server);
  }
  return true;
}

bool ShopInfoManager::managerInfoToObj(Shop* shop, const std::string& text) const {
  const StateText manager(text, MANAGER);
  if (!manager.isReadable()) return manager.isEmpty();
  shop->manager->gender = genderOf(manager.root(), MALE);
  readLook(manager.root(), *shop->manager);
  return true;
}

std::string ShopInfoManager::chefInfoToXml2(const Shop* shop) const {
  const StateLine chefs(CHEFS, 0);
  std::string text = chefs.opening();
  for (const auto& oven : shop->ovenList) {
    text += lookOf(*oven->chef, StateLine(CHEF, 1).add(CHEF_ID, oven->chef->getId()));
  }
  return text + chefs.closing();
}

std::string ShopInfoManager::cashierInfoToXml2(const Shop* shop) const {
  const StateLine cashiers(CASHIERS, 0);
  std::string text = cashiers.opening();
  for (const auto& counter : shop->cashierList) {
    const CashierInfo& cashier = *counter->cashier;
    text += lookOf(cashier,
                   StateLine(CASHIER_RECORD, 1).add(CASHIER_ID, cashier.getId()).add(SEX, cashier.gender));
  }
  return text + cashiers.closing();
}

std::string ShopInfoManager::serverInfoToXml2(const Shop* shop) const {
  const StateLine servers(SERVERS, 0);
  std::string text = servers.opening();
  for (const auto& server : shop->serverList) {
    text +=
        lookOf(*server, StateLine(SERVER_RECORD, 1).add(SERVER_ID, server->getId()).add(SEX, server->gender));
  }
  return text + servers.closing();
}

std::string ShopInfoManager::managerInfoToXml2() const {
  const Shop* shown = ownRestaurant() ? ownRestaurant()->shown() : nullptr;
  // Without a floor on show or a manager there is no record, just an empty text. Otherwise the
  // record itself is the root, with no list around it.
  if (!shown || !shown->manager) return {};
  return lookOf(*shown->manager, StateLine(MANAGER, 0).add(SEX, shown->manager->gender));
}
