/*
 * Builds the restaurants of neighbours out of a line of attributes and a room plan. drawRoom turns
 * the plan's letters into a layout, and furnishFloor derives the rest from that: staff, dishes and
 * upgrades follow the number of ovens, tills and food tables in it. So the layout has to come
 * first. Each part is a small XML document that keep() encodes and stores on the neighbour under
 * its floor's name. Looks and dishes are calculated from the line and not drawn by lot, so the
 * same line gives the same home again.
 */
#include "server/requests/NeighbourHomes.h"

#include <algorithm>
#include <string_view>
#include <utility>
#include <vector>

#include "Classes/rules/Clubs.h"
#include "Classes/rules/Machines.h"
#include "Classes/rules/Upgrades.h"
#include "server/Catalogue.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Words.h"
#include "server/requests/Floor.h"

namespace server {
namespace {

// The id for things that have no choice of their own.
constexpr int PLAIN = 0;
constexpr int FOOD_TABLE_PORTIONS = 400;
// Chefs of a neighbour are never seen without work.
constexpr std::int64_t NEVER = 3'500'000'000;

// The letters of a room, and what a layout calls that.
struct Letter {
  // What isn't in LETTERS leaves its place empty.
  char letter;
  const char* name;
  const char* themed;  // the data file that has it in each theme; none: several of them count from 0
  int plain;           // the one without a theme
};

// clang-format off
constexpr Letter LETTERS[] = {
    // letter, name, themed, plain
    {'D', "ti", nullptr,                     0},  // the door, a floor tile
    {'O', "ov", nullptr,                     0},  // oven with its chef
    {'K', "ca", nullptr,                     0},  // till
    {'F', "ft", nullptr,                     0},  // food table
    {'S', "so", nullptr,                     0},  // the stand for friends
    {'P', "ph", nullptr,                     0},  // pet house
    {'M', "fc", nullptr,                     0},  // machines: the lottery machine or the pantry, the food storage
    {'T', "ta", "info/deco/deco11_info.xml", 0},  // guests' table
    {'C', "ch", "info/deco/deco10_info.xml", 0},  // chair, which faces its table
    {'A', "fc", "info/deco/deco12_info.xml", 3},  // something to look at
    {'R', "ti", "info/deco/deco13_info.xml", 1},  // rug
};
// clang-format on

constexpr std::pair<const char*, const char*> COVERINGS[] = {
    {"fl", "info/deco/deco15_info.xml"},
    {"wa", "info/deco/deco16_info.xml"},
    {"fe", "info/deco/deco21_info.xml"},
};

// What stands around a restaurant, by the category of its upgrades.
constexpr std::pair<std::string_view, rules::UpgradeCategory> AROUND[] = {
    {"boat", rules::UPGRADE_BOAT},   {"bike", rules::UPGRADE_BIKE}, {"truck", rules::UPGRADE_FOOD_TRUCK},
    {"drone", rules::UPGRADE_DRONE}, {"car", rules::UPGRADE_CAR},   {"foodbank", rules::UPGRADE_FOOD_BANK}};

// Chairs turn to their table, everything else turns its back to the wall.
int directionAt(const std::vector<std::string_view>& plan, char letter, int x, int y) {
  // The index is the direction: 0 looks to x - 1, 1 to y - 1, 2 to x + 1 and 3 to y + 1. A chair
  // at (2, 1) with a table at (3, 1) gets 2.
  constexpr std::pair<int, int> forward[] = {{-1, 0}, {0, -1}, {1, 0}, {0, 1}};
  if (letter == 'O' || letter == 'K' || letter == 'S') return 3;
  if (letter == 'D') return 2;
  // Row 0 is along the wall and gets 1, all other rows get 0.
  if (letter != 'C') return y == 0 ? 1 : 0;
  for (int direction = 0; direction < 4; ++direction) {
    const int row = y + forward[direction].second;
    const int column = x + forward[direction].first;
    // Rows may differ in length, so the column is held against its own row, and only after the row
    // is known to exist.
    const bool isInside = row >= 0 && row < std::ssize(plan) && column >= 0;
    if (isInside && column < std::ssize(plan[row]) && plan[row][column] == 'T') return direction;
  }
  // A chair without a table beside it.
  return 0;
}

template <class Value>
void set(pugi::xml_node record, const char* name, const Value& value) {
  // Always appends, so a name must be set only once for each record.
  record.append_attribute(name).set_value(value);
}

void keep(Player& neighbour, int floor, const char* text, const pugi::xml_document& document) {
  neighbour.set(onFloor(floor, text), encodeState(document));
}

// --- who works there, and what they have learned

pugi::xml_document staffOf(int count, int clothes, bool isMixed) {
  // Chefs, servers and cashiers share this form. With clothes 4, three people get b 1, 1, 1, h 0,
  // 1, 2 and f 0, 1, 0.
  pugi::xml_document document;
  pugi::xml_node staff = document.append_child("ci");
  for (int i = 0; i < count; ++i) {
    pugi::xml_node one = staff.append_child("c");
    set(one, "i", i);
    // Changes from one to the next, beginning with the parity of `clothes`.
    if (isMixed) set(one, "x", (clothes + i) % 2);
    set(one, "b", clothes % 3);
    set(one, "h", (clothes + i) % 4);
    set(one, "f", (clothes + i) % 5 == 0 ? 1 : 0);
    set(one, "a", clothes % 3);
  }
  return document;
}

void train(pugi::xml_node levels, rules::UpgradeCategory category, int item, int level) {
  pugi::xml_node upgrade = levels.append_child("upgrade");
  setValue(upgrade, "category", category);
  setValue(upgrade, "itemId", item);
  setValue(upgrade, "upgradeLevel", level);
}

std::int64_t count(const pugi::xml_document& layout, const char* name) {
  // Only direct children of the layout count, which is where drawRoom puts them.
  const auto placed = layout.child("di").children(name);
  return std::distance(placed.begin(), placed.end());
}

// Each chef's best dish waits on the tables and is cooked again.
void cook(Player& neighbour, int floor, const pugi::xml_document& layout, int training) {
  const auto chefs = static_cast<int>(count(layout, "ov"));
  // Training 9 gives dish 6 on the ground floor, training 4 dish 4; upstairs it is dish 0 whatever
  // the training.
  const int dish = std::min(training, floor == 0 ? 6 : 0);
  pugi::xml_document tables;
  pugi::xml_document recipes;
  pugi::xml_document ovens;
  pugi::xml_node served = tables.append_child("fi");
  // Without chefs the tables stay empty; that also keeps the remainder below from dividing by 0.
  // The chefs take turns: three tables and two chefs give 0, 1, 0. "f" counts from 1, as it does
  // for the tables in drawRoom.
  for (int table = 0; chefs > 0 && table < count(layout, "ft"); ++table) {
    pugi::xml_node food = served.append_child("o");
    set(food, "c", table % chefs);
    set(food, "i", dish);
    set(food, "q", FOOD_TABLE_PORTIONS);
    set(food, "f", table + 1);
  }
  pugi::xml_node learned = recipes.append_child("foodInfo");
  pugi::xml_node cooked = ovens.append_child("cookingInfo");
  for (int chef = 0; chef < chefs; ++chef) {
    // A chef knows all dishes up to the best one: with dish 4 these are 0 to 4, each cooked ten
    // times per level of training.
    for (int recipe = 0; recipe <= dish; ++recipe) {
      pugi::xml_node food = learned.append_child("food");
      setValue(food, "chefId", chef);
      setValue(food, "foodId", recipe);
      setValue(food, "foodLevel", std::int64_t{0});
      setValue(food, "cookingCnt", 10 * training);
    }
    // One slot for each chef, whose number is also the food category. The end lies so far off that
    // the dish stays on the stove.
    pugi::xml_node cooking = cooked.append_child("cooking");
    setValue(cooking, "chefId", chef);
    setValue(cooking, "slotId", std::int64_t{0});
    setValue(cooking, "foodCategory", chef);
    setValue(cooking, "foodId", dish);
    setValue(cooking, "status", 1);
    setValue(cooking, "endTime", NEVER);
  }
  keep(neighbour, floor, "foodInfo", tables);
  keep(neighbour, floor, "foodBaseInfo", recipes);
  keep(neighbour, floor, "cookingInfo", ovens);
}

// Always something for friends, cooked long ago.
void fillStand(Player& neighbour, int dish) {
  pugi::xml_document stand;
  // One dish in slot 0, without a price. Its end time of 1 is long past.
  pugi::xml_node cooking = stand.append_child("socialCookingInfo").append_child("socialCooking");
  for (const char* name : {"slotId", "status", "touch", "price"}) setValue(cooking, name, std::int64_t{0});
  setValue(cooking, "foodId", dish);
  setValue(cooking, "endTime", 1);
  keep(neighbour, 0, "socialCookingInfo", stand);
}

// Hungry for what the first chef cooks.
void inviteWhale(Player& neighbour) {
  pugi::xml_document whales;
  pugi::xml_node baby = whales.append_child("whaleInfo").append_child("whale");
  // The zeros name the first whale, the first chef and dish 0, which cook() teaches every chef.
  for (const char* name : {"whaleId", "chefId", "foodId"}) setValue(baby, name, std::int64_t{0});
  setValue(baby, "foodCnt", 15);
  keep(neighbour, 0, "whaleInfo", whales);
}

}  // namespace

NeighbourHomes::NeighbourHomes(const Game& game)
    : m_game(game), m_rooms(dataFile(game.settings(), "neighbours/rooms.xml")) {}

int NeighbourHomes::pieceOf(const char* file, const std::string& theme, int plain) {
  const pugi::xml_node list = dataFile(m_game.settings(), file).child("root").child("decoInfo");
  // Takes the first piece of the theme. When the list has none, the empty node has no id and
  // `plain` is the answer.
  const pugi::xml_node piece = list.find_child_by_attribute("theme", theme.c_str());
  return piece.attribute("id").as_int(plain);
}

pugi::xml_document NeighbourHomes::drawRoom(pugi::xml_node room, int floor, pugi::xml_node line) {
  const std::string theme = line.attribute("theme").value();
  // Each word of the plan is a row from the back wall on, each letter in it a place. The first row
  // gives the width, and an empty plan a layout of 0 by 0.
  const std::vector<std::string_view> plan = words(room.child_value("plan"));
  pugi::xml_document document;
  pugi::xml_node layout = document.append_child("di");
  set(layout, "h", plan.empty() ? 0 : static_cast<int>(plan.front().size()));
  set(layout, "v", static_cast<int>(plan.size()));
  for (const auto& [name, file] : COVERINGS) set(layout, name, pieceOf(file, theme));
  if (floor == 0) {
    set(layout, "bg", line.attribute("street").as_int());
  } else {
    for (const char* name : {"st", "ow", "do"}) set(layout, name, PLAIN);
  }

  // How many of each letter have come so far, counted across the whole room.
  std::map<char, int> placed;
  for (int y = 0; y < std::ssize(plan); ++y) {
    for (int x = 0; x < std::ssize(plan[y]); ++x) {
      const auto* letter = std::ranges::find(LETTERS, plan[y][x], &Letter::letter);
      // Other letters are free floor, but still take up their column.
      if (letter == std::end(LETTERS)) continue;
      const int number = placed[letter->letter]++;
      // The line says how many pets there are: with 1, the second pet house of the plan is left
      // out and its place stays free.
      if (letter->letter == 'P' && number >= line.attribute("pets").as_int()) continue;
      pugi::xml_node item = layout.append_child(letter->name);
      // Themed letters take their piece from the data file. Upstairs the first machine is the
      // pantry; doors and food tables are plain. Everything else takes its count as its id, so the
      // third oven is 2.
      if (letter->themed != nullptr) {
        set(item, "i", pieceOf(letter->themed, theme, letter->plain));
      } else if (letter->letter == 'M' && floor == 1 && number == 0) {
        set(item, "i", rules::PANTRY);
      } else {
        set(item, "i", letter->letter == 'F' || letter->letter == 'D' ? PLAIN : number);
      }
      set(item, "h", x);
      set(item, "v", y);
      set(item, "d", directionAt(plan, letter->letter, x, y));
      // Ties the table to the food that cook() puts under the same number.
      if (letter->letter == 'F') set(item, "f", number + 1);
    }
  }
  // Something hangs on the walls; upstairs guests come through the right one.
  const int places = layout.attribute("h").as_int() + (floor == 0 ? layout.attribute("v").as_int() : 0);
  // Every third place from 1. A room of 8 by 6 has 14 places downstairs, used at 1, 4, 7, 10 and
  // 13; upstairs only the 8 of the width, used at 1, 4 and 7.
  for (int place = 1; place < places; place += 3) {
    pugi::xml_node item = layout.append_child("wc");
    set(item, "i", pieceOf("info/deco/deco14_info.xml", theme));
    set(item, "h", place);
  }
  return document;
}

void NeighbourHomes::furnishFloor(Player& neighbour, pugi::xml_node line, int floor) {
  const char* room = line.attribute(floor == 0 ? "room" : "upstairs").value();
  const int training = line.attribute("training").as_int();
  const int clothes = line.attribute("clothes").as_int();
  const pugi::xml_node rooms = m_rooms.child("rooms");
  const pugi::xml_node named = rooms.find_child_by_attribute("name", room);
  // A name that isn't in rooms.xml gets the first room there, so a neighbour is never without one.
  const pugi::xml_document layout = drawRoom(named ? named : rooms.first_child(), floor, line);
  const auto chefs = static_cast<int>(count(layout, "ov"));
  keep(neighbour, floor, "decoInfo", layout);
  keep(neighbour, floor, "chefInfo", staffOf(chefs, clothes, false));
  keep(neighbour, floor, "cashierInfo", staffOf(static_cast<int>(count(layout, "ca")), clothes, true));
  cook(neighbour, floor, layout, training);

  pugi::xml_document levels;
  pugi::xml_node list = levels.append_child("upgradeInfo");
  // The tables of categories are indexed by the floor, so only floors that they cover may be
  // passed.
  for (int chef = 0; chef < chefs; ++chef) train(list, rules::UPGRADE_CHEFS[floor], chef, training);
  train(list, rules::UPGRADE_CASHIERS[floor], 0, line.attribute("till").as_int());
  if (floor == 0) {
    // One server for two chefs, at least one and at most six: 1 chef has 1, 5 have 2, 14 have 6.
    const int servers = std::clamp(chefs / 2, 1, 6);
    keep(neighbour, floor, "serverInfo", staffOf(servers, clothes, true));
    for (int server = 0; server < servers; ++server) train(list, rules::UPGRADE_SERVER, server, training);
    // Words that AROUND doesn't know have no effect.
    for (const std::string_view owned : words(line.attribute("has").value()))
      for (const auto& [name, category] : AROUND)
        if (owned == name) train(list, category, 0, 1);
    // Stairs and club shop belong to the ground floor's upgrades.
    if (line.attribute("upstairs")) train(list, rules::UPGRADE_STAIR, 0, 1);
    if (line.attribute("level").as_int() >= rules::CLUB_FROM_LEVEL)
      train(list, rules::UPGRADE_FRANCHISE_SHOP, 0, 1);
  }
  // Stored last, because the list grows up to here.
  keep(neighbour, floor, "upgradeInfo", levels);
}

// The way in for a whole home; the line must be the same for both floors, as they share its theme,
// clothes and training.
void NeighbourHomes::furnish(Player& neighbour, pugi::xml_node line) {
  furnishFloor(neighbour, line, 0);
  fillStand(neighbour, line.attribute("clothes").as_int() % 2);
  // It is enough that the attribute is there; its value isn't read.
  if (line.attribute("whale")) inviteWhale(neighbour);
  if (!line.attribute("upstairs")) return;
  // The starter values come first, so that furnishFloor replaces those it makes itself. The other
  // way round they would undo its work.
  for (const auto& [name, value] : m_game.cafeStarter()) neighbour.set(onFloor(1, name), value);
  furnishFloor(neighbour, line, 1);
}

}  // namespace server
