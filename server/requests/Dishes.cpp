/*
 * Counts the dishes on food tables and in food storages, and refuses more of them than there is
 * room for. The request handlers just say which dishes have left and don't look at the room. That
 * is done by checkRoom, which compares the player after a request with the player before it, floor
 * by floor. The limits are worked out anew from upgrades, pets, skills and data files, and whoever
 * is over a limit passes as long as it hasn't got worse.
 */
#include "server/requests/Dishes.h"

#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "Classes/rules/FoodRoom.h"
#include "Classes/rules/Machines.h"
#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/requests/Floor.h"
#include "server/requests/Pets.h"
#include "server/requests/Premises.h"
#include "server/requests/Shop.h"

namespace server {
namespace {

// Food tables and storages write their dishes alike.
void countDishes(const Fields& root, int floor, Things& things) {
  for (const Fields& dish : root.elements("o"))
    add(things, {Thing::DISH, {floor, dish.attribute("c"), dish.attribute("i")}}, dish.attribute("q"));
}

// It brings nothing, unlike what guests have taken.
void throwAway(Exchange& exchange) {
  // The numbers must stand in the order that countDishes uses, floor, category, dish, or the key
  // would mean another thing.
  const Fields& fields = exchange.fields;
  exchange.things.take({Thing::DISH, {floorOf(exchange), fields.amount("category"), fields.amount("foodId")}},
                       fields.amount("foodCnt"));
}

// Guests take nothing out of a storage: what has left it was thrown away.
void changeStorage(Exchange& exchange) {
  exchange.things.takeGone(Thing::DISH);
}

// --- room. Each level counts as the next one, which may just have been reached.

std::map<std::int64_t, std::int64_t> portionsOnTables(const Player& player, int floor) {
  const Records dishes(player, onFloor(floor, "foodInfo"), "fi", "o");
  std::map<std::int64_t, std::int64_t> portions;
  for (const pugi::xml_node dish : dishes.all())
    portions[dish.attribute("f").as_llong()] += dish.attribute("q").as_llong();
  return portions;
}

// A negative level has to stay as it is: one more would turn -1 into 0, which no longer reads as
// having no pet.
int nextLevelOfPet(const Exchange& exchange, rules::PetKind kind) {
  const int level = levelOfPet(exchange.game, exchange.player, kind);
  return level < 0 ? level : level + 1;
}

// Gives the most room that a piece placed under this table number can have, at its grade or one
// higher, so grade 2 is tried as 2 and 3. A number that no placed piece has gets 0, and portions
// newly put there are refused.
int roomOnTable(const Exchange& exchange, int floor, std::int64_t table) {
  const Shop tables(exchange.game, floor, SHOP_FOOD_TABLE);
  const int cat = floor == 0 ? nextLevelOfPet(exchange, rules::CAT) : -1;
  const Premises premises(exchange.player, floor);
  int room = 0;
  for (const pugi::xml_node placed : premises.items("ft")) {
    if (placed.attribute("f").as_llong() != table) continue;
    const std::optional<ShopItem> item = tables.find(placed.attribute("i").as_llong());
    const int grade = placed.attribute("g").as_int();
    for (const int reached : {grade, grade + 1})
      room = std::max(room, rules::withCat(rules::roomOnTable(reached, item ? item->capacity : 0), cat));
  }
  return room;
}

// A table is refused when it holds more than before and also more than its room. With room for 20
// and 30 portions before, 25 pass and 31 don't. A table that is new in the list counts as having
// held 0, as held[table] adds the missing entry.
void checkTables(const Exchange& exchange, const Player& before, int floor) {
  std::map<std::int64_t, std::int64_t> held = portionsOnTables(before, floor);
  for (const auto& [table, portions] : portionsOnTables(exchange.player, floor))
    if (portions > held[table] && portions > roomOnTable(exchange, floor, table)) refuseDamaged("foodInfo");
}

struct StorageRoom {
  std::int64_t slots = 0;
  std::int64_t portions = 0;  // in each
};

// Floor 1 has its own data rows and one skill, and returns early; ovens, puppy and whales matter
// on floor 0 alone.
StorageRoom roomInStorage(const Exchange& exchange, int floor) {
  const Player& player = exchange.player;
  const Premises premises(player, floor);
  const std::int64_t level =
      1 + premises.level(floor == 0 ? rules::UPGRADE_FLOOR_ITEM : rules::UPGRADE_CAFE_FLOOR_ITEM,
                         rules::FOOD_STORAGE);
  const pugi::xml_document& file =
      dataFile(exchange.game.settings(), "info/etc/food_storage_upgrade_info.xml");
  const pugi::xml_node levels =
      file.child("root").child(floor == 0 ? "foodStorageUpgradeInfo" : "foodStorageUpgradeInfo2");
  // The level is one above the player's, so at the top there may be no such row; the last one then
  // stands in for it.
  pugi::xml_node row = levels.find_child_by_attribute("level", std::to_string(level).c_str());
  if (!row) row = levels.last_child();
  const int slots = row.attribute("slot").as_int();
  const int portions = row.attribute("capacity").as_int();
  if (floor == 1)
    return {slots, rules::roomInCafeSlot(portions, static_cast<int>(player.number("cafe.skill1")) + 1)};

  const int skill = static_cast<int>(player.number("foodStorageSkill")) + 1;
  const auto ovens = premises.items("ov");
  const auto chefs = std::ranges::count_if(ovens, [&](pugi::xml_node oven) {
    return premises.level(rules::UPGRADE_CHEF, oven.attribute("i").as_llong()) + 1 >= rules::HELPFUL_CHEF;
  });
  const Records whales(player, "whaleInfo", "whaleInfo", "whale");
  const auto has = [&](int kind) { return static_cast<bool>(whales.find({{"whaleId", kind}})); };
  return {
      rules::slotsOfStorage(slots, skill, nextLevelOfPet(exchange, rules::PUPPY), static_cast<int>(chefs)),
      rules::roomInSlot(portions, skill, has(rules::DADDY_WHALE), has(rules::MOMMY_WHALE))};
}

std::vector<std::int64_t> portionsInSlots(const Player& player, int floor) {
  const Records slots(player, onFloor(floor, "foodStorageInfo"), "fi", "o");
  std::vector<std::int64_t> portions;
  for (const pugi::xml_node slot : slots.all()) portions.push_back(slot.attribute("q").as_llong());
  return portions;
}

// The lists don't keep which slot is which, so their lengths are compared, and the sums of what
// lies above the room. With room for 50 in each slot, {60, 40} has an excess of 10; {55, 55}
// passes after it, {61, 40} with 11 doesn't.
void checkStorage(const Exchange& exchange, const Player& before, int floor) {
  const std::vector<std::int64_t> had = portionsInSlots(before, floor);
  const std::vector<std::int64_t> has = portionsInSlots(exchange.player, floor);
  const StorageRoom room = roomInStorage(exchange, floor);
  const auto excess = [&](const std::vector<std::int64_t>& slots) {
    std::int64_t sum = 0;
    for (const std::int64_t portions : slots) sum += std::max<std::int64_t>(portions - room.portions, 0);
    return sum;
  };
  if (std::ssize(has) > std::max<std::int64_t>(std::ssize(had), room.slots) || excess(has) > excess(had))
    refuseDamaged("foodStorageInfo");
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {16036, Proof::Reported, "move a dish", "", "", ""},
    {6035, Proof::Reported, "throw away a dish on a food table", "", "", "", throwAway},
    {16022, Proof::Reported, "put a stored dish on a food table", "", "", "tutorial"},
    {6018, Proof::Signed, "change the food storage", "", "", "@foodStorageInfo", changeStorage},
    {11100, Proof::Reported, "fill up the food storage", "", "", ""},
};

}  // namespace

// A list whose text is unchanged can't have grown, so neither tables nor data files are read for
// it.
void checkRoom(const Exchange& exchange, const Player& before) {
  const auto isChanged = [&](const std::string& text) {
    return exchange.player.text(text) != before.text(text);
  };
  for (const int floor : {0, 1}) {
    if (isChanged(onFloor(floor, "foodInfo"))) checkTables(exchange, before, floor);
    if (isChanged(onFloor(floor, "foodStorageInfo"))) checkStorage(exchange, before, floor);
  }
}

const Feature features::dishes = {
    .rows = ROWS,
    .holders = {{"foodInfo", "fi", countDishes}, {"foodStorageInfo", "fi", countDishes}},
    .states = {{1, "foodInfo"}, {9, "foodStorageInfo"}},
};

}  // namespace server
