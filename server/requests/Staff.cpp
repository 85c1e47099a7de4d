/*
 * Keeps the looks of chefs, cashiers, servers and the manager, and sells them costumes; servers
 * are also hired here. The counting functions turn the staff's texts into Things, one for each
 * piece of clothing and one for each server. The handlers then take what came with a request, look
 * it up in the data files, test the training or the shop's conditions, and charge for it before
 * giving it.
 */
#include <algorithm>
#include <string>
#include <string_view>

#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/requests/Floor.h"
#include "server/requests/Premises.h"
#include "server/requests/Shop.h"

namespace server {
namespace {

// As requests number them.
enum Kind : std::int64_t { CHEF = 0, CASHIER = 1, SERVER = 2, MANAGER = 4 };

// --- what staff own

struct Part {
  // `owned` names an attribute with a list of numbers, `worn` one with a single number.
  const char* owned;
  const char* worn;
  const char* list;  // in the data files
};
// The position in this table is the part's number in the id of a CLOTHES thing. countClothes
// writes it and buyClothes uses it as an index, so both depend on the order.
constexpr Part PARTS[] = {
    {"bs", "b", "bustList"}, {"fs", "f", "faceList"}, {"hs", "h", "hairList"}, {"as", "a", "accList"}};

// Everybody has the first piece of each part. What is worn is owned, whatever the list says.
void countClothes(const Fields& person, std::int64_t kind, int floor, std::int64_t id, Things& things) {
  for (std::int64_t part = 0; part < std::ssize(PARTS); ++part) {
    // Owned 0, 3, 5 and worn 5 become 3 and 5: the worn piece is merged in, duplicates go, and
    // piece 0 is left out as the one that costs nothing. Sorting comes first because `unique`
    // drops only equal neighbours.
    std::vector<std::int64_t> pieces = person.attributeNumbers(PARTS[part].owned);
    pieces.push_back(person.attribute(PARTS[part].worn));
    std::ranges::sort(pieces);
    pieces.erase(std::ranges::unique(pieces).begin(), pieces.end());
    // Kind and floor share one number: a cashier on floor 1 is 11, a manager there 41. buyClothes
    // takes it apart again.
    for (const std::int64_t piece : pieces)
      if (piece != 0) add(things, {Thing::CLOTHES, {10 * kind + floor, id, part, piece}});
  }
}

template <Kind Who>
void countStaff(const Fields& staff, int floor, Things& things) {
  // Servers are known by their place in the list, the others by their attribute `i`. Only servers
  // count as persons, since they are what `hire` sells.
  std::int64_t place = 0;
  for (const Fields& person : staff.elements("c")) {
    const std::int64_t id = Who == SERVER ? place++ : person.attribute("i");
    if (Who == SERVER) add(things, {Thing::PERSON, {SERVER, id}});
    countClothes(person, Who, floor, id, things);
  }
}

// There is one manager, who is the root element itself and has the number 0.
void countManager(const Fields& manager, int floor, Things& things) {
  countClothes(manager, MANAGER, floor, 0, things);
}

// --- clothes

std::string textOf(std::int64_t kind, int floor) {
  // Servers and the manager have one text each, whatever the floor. An unknown kind is refused,
  // which also protects keepLooks from writing to a wrong place.
  switch (kind) {
    case CHEF:
      return onFloor(floor, "chefInfo");
    case CASHIER:
      return onFloor(floor, "cashierInfo");
    case SERVER:
      return "serverInfo";
    case MANAGER:
      return "cafe.managerInfo";
    default:
      refuseDamaged("characterType");
  }
}

// Reads the player's stored text, finding the person by the same numbers as countStaff. Nobody
// found counts as a man.
bool isWoman(const Player& player, std::int64_t kind, int floor, std::int64_t person) {
  const Records staff(player, textOf(kind, floor), kind == MANAGER ? "c" : "ci", "c");
  if (kind == MANAGER) return staff.root().attribute("x").as_int() == 1;
  std::int64_t place = 0;
  for (const pugi::xml_node one : staff.all())
    if ((kind == SERVER ? place++ : one.attribute("i").as_llong()) == person)
      return one.attribute("x").as_int() == 1;
  return false;
}

// Chef 3 on floor 0 has "chef_03_info.xml", whatever the gender. A female chef on the other floor
// has "server_w_info2.xml", and a male cashier "cashier_m_info.xml".
std::string wardrobeOf(std::int64_t kind, int floor, std::int64_t person, bool isWoman) {
  const std::string folder = "info/character/";
  const std::string gender = isWoman ? "_w_" : "_m_";
  if (kind == CHEF && floor == 0) return folder + "chef_0" + std::to_string(person) + "_info.xml";
  if (kind == CHEF) return folder + "server" + gender + "info2.xml";
  return folder + (kind == CASHIER ? "cashier" : kind == SERVER ? "server" : "manager") + gender + "info.xml";
}

// As upgrades number their training.
rules::UpgradeCategory trainingOf(std::int64_t kind, int floor) {
  switch (kind) {
    case CHEF:
      return rules::UPGRADE_CHEFS[floor];
    case CASHIER:
      return rules::UPGRADE_CASHIERS[floor];
    case SERVER:
      return rules::UPGRADE_SERVER;
    default:
      return rules::UPGRADE_MANAGER;
  }
}

// Replaces the whole text by the request's. It gives nothing, so pieces that are new to the player
// are settled in buyClothes alone.
void keepLooks(Exchange& exchange) {
  const std::int64_t kind = exchange.fields.amount("characterType");
  replaceState(exchange.player, textOf(kind, floorOf(exchange)), exchange.fields.text("characterInfo"));
}

void buyClothes(Exchange& exchange) {
  // First the looks are stored, because isWoman below reads them from the player to choose the
  // wardrobe.
  keepLooks(exchange);
  Player& player = exchange.player;
  for (const auto& [thing, count] : exchange.things.came(Thing::CLOTHES)) {
    // Undoes the numbering of countClothes: 41 is kind 4 on floor 1. It works as long as a floor
    // has one digit.
    const auto [kindAndFloor, person, part, piece] = thing.id;
    const std::int64_t kind = kindAndFloor / 10;
    const int floor = static_cast<int>(kindAndFloor % 10);
    const pugi::xml_document& file = dataFile(
        exchange.game.settings(), wardrobeOf(kind, floor, person, isWoman(player, kind, floor, person)));
    const pugi::xml_node entry = file.document_element()
                                     .child(PARTS[part].list)
                                     .find_child_by_attribute("id", std::to_string(piece).c_str());
    if (!entry) refuseDamaged("characterInfo");
    // The training is that of the person who gets the piece, not of the staff as a whole.
    if (Premises(player, floor).level(trainingOf(kind, floor), person) < entry.attribute("lv").as_llong())
      throw Refusal{NOT_POSSIBLE, {"교육이 더 필요한 코스튬입니다.", "This costume takes more training."}};
    // A currency that the entry doesn't name reads as 0. The price isn't multiplied by `count`,
    // because countClothes counts a piece once for each person.
    for (const char* currency : {"diamond", "cash", "gold"})
      player.pay(currency, entry.attribute(currency).as_llong());
    player.earn("exp", entry.attribute("exp").as_llong());
    exchange.things.give(thing, count);
  }
}

// --- servers are hired one after the other

void hire(Exchange& exchange) {
  const Things hired = exchange.things.came(Thing::PERSON);
  const std::int64_t id = exchange.fields.amount("idx");
  const Thing server{Thing::PERSON, {SERVER, id}};
  // Exactly one server may be new, and it must be the one that the request names. As servers are
  // numbered by place, a player with servers 0 to 2 can hire just number 3.
  if (hired.size() != 1 || !hired.contains(server)) refuseDamaged("serverInfo");
  const Shop shop(exchange.game, 0, SHOP_SERVER);
  const ShopItem entry = shop.item(id);
  // The shop's conditions are tested before the payment, and the server is given last.
  shop.checkSale(exchange.player, entry);
  exchange.player.pay(entry.price);
  exchange.player.earn("exp", entry.exp);
  exchange.things.give(server, 1);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {1060, Proof::Signed, "hire a server", "", "", "serverInfo", hire},
    {1090, Proof::Signed, "buy a costume", "", "", "", buyClothes},
    {1094, Proof::Signed, "change clothes", "", "", "", keepLooks},
};

}  // namespace

// The manager has a counting function of their own, because that text holds one person instead of
// a list.
const Feature features::staff = {
    .rows = ROWS,
    .holders = {{"chefInfo", "ci", countStaff<CHEF>},
                {"cashierInfo", "ci", countStaff<CASHIER>},
                {"serverInfo", "ci", countStaff<SERVER>},
                {"managerInfo", "c", countManager}},
    .states = {{11, "serverInfo"}, {12, "chefInfo"}, {13, "cashierInfo"}},
};

}  // namespace server
