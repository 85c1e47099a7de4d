/*
 * Runs the drone: buying its parts, raising it, packing boxes, and a trip from departure to
 * payment. Most steps hand the drone's constants to helpers for vehicles, parts and trips; what is
 * decided here is the room in a box, the length of the trip, what may be found on the way and how
 * many parts a day sells for gold. BOXES ties packing, departure, payment and login to the same
 * boxes, and the drone's level sets both room and time.
 */
#include "Classes/rules/Delivery.h"
#include "Classes/rules/Prices.h"
#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Player.h"
#include "server/Refusal.h"
#include "server/requests/Calendar.h"
#include "server/requests/Parts.h"
#include "server/requests/Premises.h"
#include "server/requests/Prizes.h"
#include "server/requests/Trips.h"

namespace server {
namespace {

constexpr Boxes BOXES{.vehicle = "drone", .count = rules::DRONE_BOXES, .floor = 0};

int levelOfDrone(const Player& player) {
  return static_cast<int>(levelOfVehicle(player, rules::UPGRADE_DRONE));
}

// --- Its parts

void buyMissing(Exchange& exchange) {
  buyParts(exchange, rules::UPGRADE_DRONE, rules::DRONE_PART);
}

void buyOne(Exchange& exchange) {
  buyNeededPart(exchange, rules::UPGRADE_DRONE, rules::DRONE_PART);
}

// At midnight all of the day's parts are there again.
void beginDay(Player& player, Game& game) {
  // This runs at the day's change and before a purchase for gold; droneDay keeps a second run on
  // the same day from clearing what has been bought since.
  const std::int64_t today = lastMidnight(game.now());
  if (player.number("droneDay") == today) return;
  player.set("droneDay", today);
  for (const char* bought : {"droneItemBuy1", "droneItemBuy2", "droneItemBuy3"}) player.set(bought, 0);
}

// beginDay comes first, or yesterday's purchases would count against today. Each kind of part has
// its own counter, so part number 2 is counted in droneItemBuy2. The number has to lie between 1
// and 3, as no other counter is cleared.
void buyForGold(Exchange& exchange) {
  Player& player = exchange.player;
  beginDay(player, exchange.game);
  const rules::Good part = partToBuy(exchange, rules::DRONE_PART);
  const std::string bought = "droneItemBuy" + std::to_string(rules::partNumber(rules::DRONE_PART, part));
  if (player.number(bought) >= rules::DRONE_PARTS_A_DAY)
    throw Refusal{NOT_POSSIBLE, {"오늘은 매진되었습니다.", "These are sold out for today."}};
  player.pay("gold", rules::DRONE_PART_GOLD);
  player.earn(bought, 1);
  earnParts(exchange, rules::UPGRADE_DRONE, part, 1);
}

// --- Its deliveries

void upgrade(Exchange& exchange) {
  raiseVehicle(exchange, rules::UPGRADE_DRONE, "drone", rules::TIER_FOR_DRONE);
}

void pack(Exchange& exchange) {
  packBox(exchange, BOXES, rules::droneRoom(levelOfDrone(exchange.player)));
}

// It drops one thing, and experience.
void findOnTheWay(Exchange& exchange) {
  const Player& player = exchange.player;
  const int luck = findExp(exchange);
  // The four draws are added up, so one diamond and one drone part make 2 and the request is
  // refused. Whether a pantry part may be drawn depends on floor 1 having columns.
  const int things = drawAmount(exchange, rules::VIRORU, rules::viroruOfLuck(luck)) +
                     drawAmount(exchange, rules::DIAMOND, 1) +
                     drawNeededPart(exchange, rules::UPGRADE_DRONE, rules::DRONE_PART) +
                     drawPart(exchange, rules::PANTRY_PART, Premises(player, 1).columns() > 0);
  if (things > 1) refuseDamaged("droneItem");
}

void start(Exchange& exchange) {
  const int level = levelOfDrone(exchange.player);
  const pugi::xml_document& file = dataFile(exchange.game.settings(), "info/etc/drone_upgrade_info.xml");
  // Level 1 asks for entry 0. A level without an entry is refused before the trip begins, and a
  // deliveryTime of 30 becomes 1800.
  const pugi::xml_node row = entryAt(file.child("droneUpgradeInfo").children("upgrade"), level - 1);
  if (!row) refuseDamaged("level");
  beginPackedTrip(exchange, BOXES, 60 * row.attribute("deliveryTime").as_llong());
  findOnTheWay(exchange);
}

void getBack(Exchange& exchange) {
  finishTrip(exchange, "drone");
}

void collect(Exchange& exchange) {
  collectPackedTrip(exchange, BOXES);
}

// The order is counted in the departure's row, so it counts before the payment is collected.
constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {4016, Proof::Signed, "upgrade the drone", "", "", "", upgrade},
    {4017, Proof::Signed, "buy a drone part", "", "", "", buyOne},
    {4018, Proof::Signed, "buy all missing drone parts", "", "", "", buyMissing},
    {4022, Proof::Signed, "buy a drone part for gold", "", "", "", buyForGold},
    {4043, Proof::Reported, "pack a box for the drone", "", "", "", pack},
    {14019, Proof::Signed, "the drone leaves", "done.droneOrderCnt=1", "", "", start},
    {4021, Proof::Signed, "have the drone back now", "", "", "", getBack},
    {14020, Proof::Signed, "the drone's payment", "", "", "", collect},
};

}  // namespace

const Feature features::drone = {
    .rows = ROWS,
    .values =
        "droneTime droneWhere droneGold droneFoodCategory*4 droneFoodId*4 droneFoodCnt*4 droneFoodGold*4",
    .dayValues = "droneItemBuy*3",
    .atDay = beginDay,
    .atLogin = [](Player& shown, const Game&) { tellBoxes(shown, BOXES); },
};

}  // namespace server
