/*
 * Reads what the shop sells from the XML lists and decides whether a player may buy it. A Shop is
 * tied to one kind and floor: find reads an entry and raises it to its grade, item refuses an
 * unknown id, and checkSale applies the levels and limits. A Deal collects the prices computed
 * here, and close compares them with the sums in the request before it moves the money.
 */
#include "server/requests/Shop.h"

#include <algorithm>
#include <array>
#include <string>

#include "Classes/rules/Furniture.h"
#include "Classes/rules/Levels.h"
#include "Classes/rules/Machines.h"
#include "server/Catalogue.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Premises.h"
#include "server/requests/Recipes.h"

namespace server {
namespace {

std::string fileOf(ShopKind kind) {
  // The outer wall's accessories lie in file 28, whatever number their kind has. A number below 10
  // gets a leading zero: 7 is "deco07_info.xml".
  const int number = kind == SHOP_OUTER_WALL_ACC ? 28 : kind;
  return "info/deco/deco" + std::to_string(number / 10) + std::to_string(number % 10) + "_info.xml";
}

// These kinds have a second list, "decoInfo2", for floor 1. The others share one list on both
// floors.
bool isPerFloor(ShopKind kind) {
  return kind == SHOP_OVEN || kind == SHOP_CASHIER || kind == SHOP_SIZE || kind >= SHOP_BACKGROUND;
}

}  // namespace

// m_list is only a handle into m_file's tree, so m_file must be set first.
Shop::Shop(const Game& game, int floor, ShopKind kind)
    : m_game(game),
      m_floor(floor),
      m_kind(kind),
      m_file(dataFile(game.settings(), fileOf(kind))),
      m_list(m_file.child("root").child(floor == 1 && isPerFloor(kind) ? "decoInfo2" : "decoInfo")) {}

ShopItem Shop::read(pugi::xml_node entry) {
  ShopItem item{.id = entry.attribute("id").as_llong(),
                .price = {rules::GOLD, entry.attribute("gold").as_int()},
                .exp = rules::expOfPurchase(entry.attribute("exp").as_llong()),
                .level = entry.attribute("lv").as_int(),
                .socialLevel = entry.attribute("socialLv").as_int(),
                .managerLevel = entry.attribute("mgrLv").as_int(),
                .theme = entry.attribute("theme").as_int(),
                .reputation = entry.attribute("sp").as_int(),
                .capacity = entry.attribute("capacity").as_int()};
  // Gold goes before viroru and viroru before diamonds. An entry with none of them ends as 0
  // diamonds, which isForSale sees as having no price.
  if (item.price.count == 0) {
    const int viroru = entry.attribute("cash").as_int();
    const int diamonds = entry.attribute("diamond").as_int();
    item.price = viroru > 0 ? rules::Amount{rules::VIRORU, viroru} : rules::Amount{rules::DIAMOND, diamonds};
  }
  return item;
}

std::optional<ShopItem> Shop::find(std::int64_t id, std::int64_t grade) const {
  const pugi::xml_node entry = m_list.find_child_by_attribute("deco", "id", std::to_string(id).c_str());
  if (!entry) return std::nullopt;
  ShopItem item = read(entry);
  // Grade 0 keeps the entry's own price and reputation.
  if (grade > 0) raise(item, grade);
  return item;
}

// For ids that must exist: an unknown one is refused, where find lets the caller go on.
ShopItem Shop::item(std::int64_t id, std::int64_t grade) const {
  const std::optional<ShopItem> found = find(id, grade);
  if (!found) refuseDamaged("itemId");
  return *found;
}

// What has no price is given by events; but the plain look of things, and machines, belong to the house.
bool Shop::isForSale(const ShopItem& item) const {
  return item.price.count > 0 || item.id == 0 || (m_kind == SHOP_FLOOR_ACC && rules::isMachine(item.id));
}

void Shop::checkSale(const Player& buyer, const ShopItem& item) const {
  if (!isForSale(item)) refuseDamaged("itemId");
  if (buyer.number("level") < item.level || buyer.number("socialLevel") < item.socialLevel) {
    throw Refusal{NOT_POSSIBLE, {"레벨이 부족합니다.", "Your level is too low to buy this."}};
  }
  checkManager(buyer, item);
  // The limits count what stands in the stored layout and let one through, so they take effect
  // only when the bought thing is already in it.
  if (isTooMuch(buyer, item.id)) {
    throw Refusal{NOT_POSSIBLE, {"더 이상 구매할 수 없습니다.", "You can't buy one more of this."}};
  }
}

void Shop::checkManager(const Player& buyer, const ShopItem& item) {
  // The stored level counts from 0 and the list from 1: stored 2 is enough for 3. The manager is
  // looked up on floor 1, wherever the thing will stand.
  if (item.managerLevel > 0 && Premises(buyer, 1).level(rules::UPGRADE_MANAGER, 0) + 1 < item.managerLevel) {
    throw Refusal{NOT_POSSIBLE, {"매니저 레벨이 부족합니다.", "Your manager needs more training."}};
  }
}

// Each of the staff and each pet is there once, and each recipe may have its food table.
bool Shop::isTooMuch(const Player& buyer, std::int64_t id) const {
  const auto isTwice = [&](const char* name) { return Premises(buyer, m_floor).count(name, id) > 1; };
  switch (m_kind) {
    case SHOP_OVEN:
      return isTwice("ov");
    case SHOP_CASHIER:
      return isTwice("ca");
    case SHOP_PET_HOUSE:
      return isTwice("ph");
    case SHOP_FLOOR_TILE:
      return id == 0 && isTwice("ti");  // the way in
    case SHOP_FOOD_TABLE:
      // Both floors are checked, each against its own recipes, not just the floor of this shop.
      return std::ranges::any_of(std::array{0, 1}, [&](int floor) {
        return Premises(buyer, floor).count("ft") > openRecipes(buyer, floor);
      });
    default:
      return false;
  }
}

// From the second star on all things of a kind are worth the same.
void Shop::raise(ShopItem& item, std::int64_t grade) const {
  const pugi::xml_document& file = dataFile(m_game.settings(), "info/etc/deco_upgrade_info.xml");
  const bool isSmall = m_kind == SHOP_CHAIR || m_kind == SHOP_TABLE || m_kind == SHOP_FLOOR_ACC;
  pugi::xml_node list = file.child("decoUpgradeInfo").child("upgradeInfo");
  // The file has two lists of the same name. Chairs, tables and floor accessories use the second
  // one.
  if (isSmall) list = list.next_sibling("upgradeInfo");
  // A grade above the best is read as the best, so it still finds a row.
  const pugi::xml_node row = list.find_child_by_attribute(
      "upgrade", "grade", std::to_string(std::min<std::int64_t>(grade, rules::BEST_FURNITURE)).c_str());
  // The price becomes gold even where the plain thing costs viroru or diamonds. Experience and
  // required levels stay as they were.
  item.price = {rules::GOLD, row.attribute("gold").as_int()};
  item.reputation = row.attribute("sp").as_int();
}

// Gives an empty node when no step has this sum; its attributes then read as 0.
pugi::xml_node Shop::size(std::int64_t sides) const {
  return m_list.find_child([&](pugi::xml_node entry) {
    return entry.attribute("h").as_llong() + entry.attribute("v").as_llong() == sides;
  });
}

// --- deals

void Deal::buy(const rules::Amount& price, std::int64_t count) {
  // What is neither gold nor viroru is added to the diamonds, so a price in other goods doesn't
  // belong here.
  std::int64_t& sum = price.good == rules::GOLD ? gold : price.good == rules::VIRORU ? viroru : diamonds;
  sum += price.count * count;
}

void Deal::close(Exchange& exchange) const {
  const Fields& shown = exchange.fields;
  const auto pay = [&](const char* balance, std::int64_t price, std::int64_t least) {
    // The request may show more than the computed sum but not less.
    if (price < least) refuseDamaged(balance);
    // A negative price means that more was sold than bought: buying for 100 and selling for 250
    // gives -150, which earns 150.
    if (price >= 0)
      exchange.player.pay(balance, price);
    else
      exchange.player.earn(balance, -price);
  };
  // Only gold has a selling side, so only its difference can be negative.
  pay("gold", shown.amount("buyGold") - shown.amount("sellGold"), gold);
  pay("cash", shown.amount("buyCash"), viroru);
  pay("diamond", shown.amount("buyDiamond"), diamonds);
}

}  // namespace server
