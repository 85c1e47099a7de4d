#pragma once

#include <cstdint>
#include <optional>
#include <pugixml.hpp>
#include <string_view>

#include "Classes/rules/Goods.h"
#include "server/Row.h"

namespace server {

// What the decoration shop sells, from the game's data files.

// The kinds that the server asks for by name: group and category.
enum ShopKind : int {
  SHOP_FOOD_TABLE = 0,
  SHOP_OVEN = 1,
  SHOP_CASHIER = 2,
  SHOP_SERVER = 3,
  SHOP_PET_HOUSE = 4,
  SHOP_CLEANER = 6,
  SHOP_TOGO_TABLE = 7,
  SHOP_CHAIR = 10,
  SHOP_TABLE = 11,
  SHOP_FLOOR_ACC = 12,
  SHOP_FLOOR_TILE = 13,
  SHOP_WALL_ACC = 14,
  SHOP_FLOOR = 15,
  SHOP_WALL = 16,
  SHOP_SIZE = 20,
  SHOP_FENCE = 21,
  SHOP_BACKGROUND = 22,
  SHOP_DOOR = 23,  // on the first floor: room for friends
  SHOP_SOCIAL_OVEN = 24,
  SHOP_OUTER_WALL = 24,
  SHOP_OUTER_WALL_ACC = 25,
};

// One thing of the shop's lists. It costs one currency.
struct ShopItem {
  std::int64_t id = 0;
  rules::Amount price;
  std::int64_t exp = 0;  // for buying it
  int level = 0;         // the restaurant's, from which it is sold
  int socialLevel = 0;
  int managerLevel = 0;  // the cafe's manager's, shown from 1
  int theme = 0;
  int reputation = 0;
  int capacity = 0;  // a food table's, in portions
};

// The grade of what a layout has under that name. It also tells one for pet houses and the social stand,
// which means nothing.
constexpr std::int64_t gradeOfPlaced(std::string_view name, std::int64_t told) {
  return name == "ph" || name == "so" ? 0 : told;
}

class Shop {
 public:
  // A floor's list of that kind. Most are the same for both.
  Shop(const Game& game, int floor, ShopKind kind);

  // None for what was withdrawn. Players may have it still, and it is worth nothing.
  std::optional<ShopItem> find(std::int64_t id, std::int64_t grade = 0) const;
  // For what is bought: refuses when there is none.
  ShopItem item(std::int64_t id, std::int64_t grade = 0) const;
  // Refuses to sell what is only given, before the player's level, and what there is too much of now that the
  // player has put it up.
  void checkSale(const Player& buyer, const ShopItem& item) const;
  // What the second floor sells also takes a trained manager.
  static void checkManager(const Player& buyer, const ShopItem& item);
  // The size with so many tiles along both walls together, and its entry for what only sizes have.
  pugi::xml_node size(std::int64_t sides) const;
  static ShopItem read(pugi::xml_node entry);

 private:
  void raise(ShopItem& item, std::int64_t grade) const;
  bool isForSale(const ShopItem& item) const;
  bool isTooMuch(const Player& buyer, std::int64_t id) const;

  const Game& m_game;
  int m_floor;
  ShopKind m_kind;
  const pugi::xml_document& m_file;
  pugi::xml_node m_list;
};

// What a request buys and sells for itself, in the three currencies. The player may have bought something and
// sold it again at once, so what the game has shown can be more than what is left of the deal; that is paid.
struct Deal {
  std::int64_t gold = 0;  // below 0 it brings gold
  std::int64_t viroru = 0;
  std::int64_t diamonds = 0;

  void buy(const rules::Amount& price, std::int64_t count);
  // Compares with "buyGold", "sellGold", "buyCash" and "buyDiamond", and refuses what is below its price.
  void close(Exchange& exchange) const;
};

}  // namespace server
