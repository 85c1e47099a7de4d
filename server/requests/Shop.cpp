#include "server/requests/Shop.h"

#include <algorithm>
#include <string>

#include "Classes/rules/Levels.h"
#include "Classes/rules/Sales.h"
#include "server/Catalogue.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"

namespace server {
namespace {

std::string fileOf(ShopKind kind) {
  return "info/deco/deco" + std::to_string(kind / 10) + std::to_string(kind % 10) + "_info.xml";
}

bool isPerFloor(ShopKind kind) {
  return kind == SHOP_OVEN || kind == SHOP_CASHIER || kind == SHOP_SIZE || kind >= SHOP_BACKGROUND;
}

}  // namespace

Shop::Shop(const Game& game, int floor, ShopKind kind)
    : m_game(game),
      m_kind(kind),
      m_file(loadPrices(game.settings(), fileOf(kind))),
      m_list(m_file.child("root").child(floor == 1 && isPerFloor(kind) ? "decoInfo2" : "decoInfo")) {}

ShopItem Shop::read(pugi::xml_node entry) {
  ShopItem item{.id = entry.attribute("id").as_llong(),
                .price = {rules::GOLD, entry.attribute("gold").as_int()},
                .exp = rules::expOfPurchase(entry.attribute("exp").as_llong()),
                .level = entry.attribute("lv").as_int(),
                .theme = entry.attribute("theme").as_int(),
                .reputation = entry.attribute("sp").as_int()};
  if (item.price.count == 0) {
    const int viroru = entry.attribute("cash").as_int();
    const int diamonds = entry.attribute("diamond").as_int();
    item.price = viroru > 0 ? rules::Amount{rules::VIRORU, viroru} : rules::Amount{rules::DIAMOND, diamonds};
  }
  item.soldFor = rules::goldFor(item.price) / 2;
  return item;
}

ShopItem Shop::item(std::int64_t id, std::int64_t grade) const {
  const pugi::xml_node entry = m_list.find_child_by_attribute("deco", "id", std::to_string(id).c_str());
  if (!entry) refuseDamaged("itemId");
  ShopItem item = read(entry);
  if (grade > 0) raise(item, grade);
  return item;
}

// From the second star on all things of a kind are worth the same.
void Shop::raise(ShopItem& item, std::int64_t grade) const {
  const pugi::xml_document file = loadPrices(m_game.settings(), "info/etc/deco_upgrade_info.xml");
  const bool isSmall = m_kind == SHOP_CHAIR || m_kind == SHOP_TABLE || m_kind == SHOP_FLOOR_ACC;
  pugi::xml_node list = file.child("decoUpgradeInfo").child("upgradeInfo");
  if (isSmall) list = list.next_sibling("upgradeInfo");
  const pugi::xml_node row = list.find_child_by_attribute(
      "upgrade", "grade", std::to_string(std::min<std::int64_t>(grade, 6)).c_str());
  item.price = {rules::GOLD, row.attribute("gold").as_int()};
  item.reputation = row.attribute("sp").as_int();
  item.soldFor = item.price.count / 2;
}

pugi::xml_node Shop::size(std::int64_t sides) const {
  return m_list.find_child([&](pugi::xml_node entry) {
    return entry.attribute("h").as_llong() + entry.attribute("v").as_llong() == sides;
  });
}

// --- deals

void Deal::buy(const rules::Amount& price, std::int64_t count) {
  std::int64_t& sum = price.good == rules::GOLD ? gold : price.good == rules::VIRORU ? viroru : diamonds;
  sum += price.count * count;
}

void Deal::close(Exchange& exchange) const {
  const Fields& shown = exchange.fields;
  const auto pay = [&](const char* balance, std::int64_t price, std::int64_t least) {
    if (price < least) refuseDamaged(balance);
    if (price >= 0)
      exchange.player.pay(balance, price);
    else
      exchange.player.earn(balance, -price);
  };
  pay("gold", shown.amount("buyGold") - shown.amount("sellGold"), gold);
  pay("cash", shown.amount("buyCash"), viroru);
  pay("diamond", shown.amount("buyDiamond"), diamonds);
}

}  // namespace server
