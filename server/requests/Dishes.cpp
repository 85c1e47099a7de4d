#include "server/Features.h"
#include "server/Fields.h"
#include "server/requests/Floor.h"

namespace server {
namespace {

// Food tables and storages write their dishes alike.
void countDishes(const Fields& root, int floor, Things& things) {
  for (const Fields& dish : root.elements("o"))
    add(things, {Thing::DISH, {floor, dish.attribute("c"), dish.attribute("i")}}, dish.attribute("q"));
}

// It brings nothing, unlike what guests have taken.
void throwAway(Exchange& exchange) {
  const Fields& fields = exchange.fields;
  exchange.things.take({Thing::DISH, {floorOf(exchange), fields.amount("category"), fields.amount("foodId")}},
                       fields.amount("foodCnt"));
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {16036, Proof::Reported, "move a dish", "", "", ""},
    {6035, Proof::Reported, "throw away a dish on a food table", "", "", "", throwAway},
    {16022, Proof::Reported, "put a stored dish on a food table", "", "", "tutorial"},
    {6018, Proof::Signed, "change the food storage", "", "", "@foodStorageInfo"},
    {11100, Proof::Reported, "fill up the food storage", "", "", ""},
};

}  // namespace

const Feature features::dishes = {
    .rows = ROWS,
    .holders = {{"foodInfo", "fi", countDishes}, {"foodStorageInfo", "fi", countDishes}},
    .states = {{1, "foodInfo"}, {9, "foodStorageInfo"}},
};

}  // namespace server
