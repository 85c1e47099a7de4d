/*
 * Adds up one floor's reputation from what the player has stored, without changing anything.
 * Placed things, coverings and the floor's size take their points from the shop lists, while
 * ovens, tills, staff and machines take theirs from their upgrade levels. The rest depends on the
 * floor: floor 1 adds the car and the manager's skill, the other one the club skin, pets, whales
 * and the storage skill.
 */
#include "server/requests/Reputation.h"

#include <algorithm>
#include <utility>

#include "Classes/rules/Machines.h"
#include "Classes/rules/Reputation.h"
#include "Classes/rules/Skins.h"
#include "server/Player.h"
#include "server/requests/Pets.h"
#include "server/requests/Premises.h"
#include "server/requests/Shop.h"
#include "server/requests/Upgrades.h"
#include "server/requests/Whales.h"

namespace server {
namespace {

// Things that can stand on a floor many times, so each placed copy counts. The first part is the
// name in the layout, the second the shop list with its points.
constexpr std::pair<const char*, ShopKind> THINGS[] = {
    {"wc", SHOP_WALL_ACC},    {"fc", SHOP_FLOOR_ACC},      {"cl", SHOP_CLEANER}, {"tg", SHOP_TOGO_TABLE},
    {"ti", SHOP_FLOOR_TILE},  {"ta", SHOP_TABLE},          {"ch", SHOP_CHAIR},   {"ft", SHOP_FOOD_TABLE},
    {"so", SHOP_SOCIAL_OVEN}, {"oc", SHOP_OUTER_WALL_ACC},
};

// A floor has one covering per name. "bg" and "st" are looked up in the same list.
constexpr std::pair<const char*, ShopKind> COVERINGS[] = {
    {"wa", SHOP_WALL},       {"fl", SHOP_FLOOR}, {"fe", SHOP_FENCE},     {"bg", SHOP_BACKGROUND},
    {"st", SHOP_BACKGROUND}, {"do", SHOP_DOOR},  {"ow", SHOP_OUTER_WALL}};

std::int64_t ofThings(const Game& game, const Premises& premises, int floor) {
  std::int64_t sum = 0;
  const auto add = [&sum](const Shop& shop, std::int64_t id, std::int64_t grade) {
    // An id that the list doesn't have adds nothing, instead of refusing the whole sum.
    if (const std::optional<ShopItem> item = shop.find(id, grade)) sum += item->reputation;
  };
  for (const auto& [name, kind] : THINGS) {
    const auto placed = premises.items(name);
    if (placed.begin() == placed.end()) continue;
    const Shop shop(game, floor, kind);
    for (const pugi::xml_node item : placed)
      add(shop, item.attribute("i").as_llong(), gradeOfPlaced(name, item.attribute("g").as_llong()));
  }
  for (const auto& [name, kind] : COVERINGS) {
    if (!premises.hasCovering(name)) continue;
    // A covering's grade lies under its name with a "g" behind it: "wa" has "wag".
    const std::string grade = name + std::string("g");
    add(Shop(game, floor, kind), premises.covering(name), premises.covering(grade.c_str()));
  }
  // The size is found by the sum of both sides, so 7 by 8 and 8 by 7 are the same step, 15.
  // Without a matching entry pugixml reads the attribute as 0.
  const Shop sizes(game, floor, SHOP_SIZE);
  return sum + sizes.size(premises.columns() + premises.rows()).attribute("sp").as_int();
}

std::int64_t ofLevels(const Game& game, const Premises& premises, int floor) {
  constexpr rules::UpgradeCategory onTheStreet[] = {rules::UPGRADE_BOAT, rules::UPGRADE_BIKE,
                                                    rules::UPGRADE_FOOD_TRUCK, rules::UPGRADE_DRONE,
                                                    rules::UPGRADE_FOOD_BANK};
  const auto of = [&](rules::UpgradeCategory category, std::int64_t item) {
    return reputationOfLevel(game, category, item, premises.level(category, item));
  };
  std::int64_t sum = 0;
  for (const pugi::xml_node oven : premises.items("ov"))
    sum += of(rules::UPGRADE_CHEFS[floor], oven.attribute("i").as_llong());
  for (const pugi::xml_node till : premises.items("ca"))
    sum += of(rules::UPGRADE_CASHIERS[floor], till.attribute("i").as_llong());
  // Floor 1 returns early, so the servers and the upgrades on the street count for the other floor
  // only.
  if (floor == 1) {
    if (premises.hasItem("fc", rules::PANTRY)) sum += of(rules::UPGRADE_PANTRY, 0);
    if (premises.hasItem("fc", rules::FOOD_STORAGE))
      sum += of(rules::UPGRADE_CAFE_FLOOR_ITEM, rules::FOOD_STORAGE);
    return sum + of(rules::UPGRADE_MANAGER, 0);
  }
  for (std::int64_t server = 0; server < premises.servers(); ++server)
    sum += of(rules::UPGRADE_SERVER, server);
  for (const std::int64_t machine : {rules::LOTTERY_MACHINE, rules::FOOD_STORAGE})
    if (premises.hasItem("fc", machine)) sum += of(rules::UPGRADE_FLOOR_ITEM, machine);
  for (const rules::UpgradeCategory one : onTheStreet) sum += of(one, 0);
  return sum;
}

std::int64_t ofPets(const Game& game, const Player& player, const Premises& premises) {
  std::int64_t sum = 0;
  for (const pugi::xml_node house : premises.items("ph"))
    sum += reputationOfPet(game, player, house.attribute("i").as_llong());
  return sum;
}

}  // namespace

std::int64_t reputationOf(const Game& game, const Player& player, int floor) {
  const Premises premises(player, floor);
  // Without columns there is no floor yet, and then its skills, pets and whales give nothing
  // either.
  if (premises.columns() == 0) return 0;
  std::int64_t sum = ofThings(game, premises, floor) + ofLevels(game, premises, floor);
  if (floor == 1) {
    // Its level is read from floor 0 but its points go to floor 1. ofLevels leaves it out, so it
    // counts once.
    constexpr rules::UpgradeCategory car = rules::UPGRADE_CAR;  // it stands in the street
    return sum + reputationOfLevel(game, car, 0, Premises(player, 0).level(car, 0)) +
           rules::reputationOfManagerSkill(static_cast<int>(player.number("cafe.skill1")));
  }
  // The skin counts only when the shop has a level. frShop is the index of the skin that is worn:
  // 0, or one from 1 to 5 as ownClubSkin stores it.
  if (premises.level(rules::UPGRADE_FRANCHISE_SHOP, 0) > 0)
    sum += rules::CLUB_SKINS[player.number("frShop")].reputation;
  return sum + ofPets(game, player, premises) + reputationOfWhales(game, player) +
         rules::reputationOfStorageSkill(player.number("foodStorageSkill"));
}

}  // namespace server
