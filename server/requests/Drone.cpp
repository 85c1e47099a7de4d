#include "server/requests/Drone.h"

#include "Classes/rules/Delivery.h"
#include "Classes/rules/Prices.h"
#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Player.h"
#include "server/Refusal.h"
#include "server/requests/Calendar.h"
#include "server/requests/Premises.h"
#include "server/requests/Prizes.h"
#include "server/requests/Trips.h"

namespace server {
namespace {

constexpr std::int64_t DRONE = 9;
constexpr Boxes BOXES{.vehicle = "drone", .count = rules::DRONE_BOXES, .floor = 0};

int levelOfDrone(const Player& player) {
  return static_cast<int>(levelOfVehicle(player, DRONE));
}

// --- Its parts, of which the levels that are still to come take so many of each kind; a broken one none

// The `upgrade` elements of its levels from that one on.
std::vector<pugi::xml_node> levelsFrom(const pugi::xml_document& file, std::int64_t level) {
  std::vector<pugi::xml_node> levels;
  for (const pugi::xml_node one : file.child("droneUpgradeInfo").children("upgrade"))
    if (level-- <= 0) levels.push_back(one);
  return levels;
}

pugi::xml_document loadLevels(const Game& game) {
  return loadPrices(game.settings(), "info/etc/drone_upgrade_info.xml");
}

std::int64_t missingParts(const Exchange& exchange, std::int64_t kind) {
  const std::int64_t now = Premises(exchange.player, 0).level(DRONE, 0);
  if (now == 0) return 0;
  const pugi::xml_document file = loadLevels(exchange.game);
  std::int64_t needed = 0;
  for (const pugi::xml_node level : levelsFrom(file, now)) needed += level.attribute("item").as_llong();
  return needed - exchange.player.number("droneItem" + std::to_string(kind));
}

void addParts(Exchange& exchange, std::int64_t kind, std::int64_t count) {
  if (count > 0 && count > missingParts(exchange, kind))
    throw Refusal{NOT_POSSIBLE,
                  {"드론 부품 수집이 완료되었습니다.", "The drone needs no more of these parts."}};
  exchange.player.earn("droneItem" + std::to_string(kind), count);
}

void buyMissing(Exchange& exchange) {
  for (int kind = 1; kind <= 3; ++kind) {
    const std::int64_t count = exchange.fields.amount("item" + std::to_string(kind));
    exchange.player.pay("cash", count * rules::PART_PRICE);
    addParts(exchange, kind, count);
  }
}

std::int64_t kindToBuy(const Exchange& exchange) {
  const std::int64_t kind = exchange.fields.amount("itemId") + 1;
  if (kind > 3) refuseDamaged("itemId");
  return kind;
}

void buyOne(Exchange& exchange) {
  const bool withScroll = exchange.fields.number("scroll") == 1;
  exchange.player.pay(withScroll ? rules::Amount{rules::SCROLL, 1}
                                 : rules::Amount{rules::VIRORU, rules::PART_PRICE});
  addParts(exchange, kindToBuy(exchange), 1);
}

// At midnight all of the day's parts are there again.
void beginDay(Player& player, const Game& game) {
  const std::int64_t today = lastMidnight(game.now());
  if (player.number("droneDay") == today) return;
  player.set("droneDay", today);
  for (const char* bought : {"droneItemBuy1", "droneItemBuy2", "droneItemBuy3"}) player.set(bought, 0);
}

void buyForGold(Exchange& exchange) {
  Player& player = exchange.player;
  beginDay(player, exchange.game);
  const std::int64_t kind = kindToBuy(exchange);
  const std::string bought = "droneItemBuy" + std::to_string(kind);
  if (player.number(bought) >= rules::DRONE_PARTS_A_DAY)
    throw Refusal{NOT_POSSIBLE, {"오늘은 매진되었습니다.", "These are sold out for today."}};
  player.pay("gold", rules::DRONE_PART_GOLD);
  player.earn(bought, 1);
  addParts(exchange, kind, 1);
}

// --- Its deliveries

void upgrade(Exchange& exchange) {
  raiseVehicle(exchange, DRONE, "drone", rules::GRADE_FOR_DRONE);
}

void pack(Exchange& exchange) {
  packBox(exchange, BOXES, rules::droneRoom(levelOfDrone(exchange.player)));
}

// It drops one thing, and experience.
void findOnTheWay(Exchange& exchange) {
  const Player& player = exchange.player;
  const int luck = findExp(exchange);
  const std::int64_t part = exchange.fields.amount("droneItem");
  const int things = drawAmount(exchange, rules::VIRORU, rules::viroruOfLuck(luck)) +
                     drawAmount(exchange, rules::DIAMOND, 1) +
                     drawPart(exchange, rules::DRONE_PART, part > 0 && needsDronePart(exchange, part)) +
                     drawPart(exchange, rules::PANTRY_PART, Premises(player, 1).columns() > 0);
  if (things > 1) refuseDamaged("droneItem");
}

void start(Exchange& exchange) {
  const int level = levelOfDrone(exchange.player);
  const pugi::xml_document file = loadLevels(exchange.game);
  beginPackedTrip(exchange, BOXES,
                  60 * levelsFrom(file, level - 1).front().attribute("deliveryTime").as_llong());
  findOnTheWay(exchange);
}

void getBack(Exchange& exchange) {
  finishTrip(exchange, "drone");
}

void collect(Exchange& exchange) {
  collectPackedTrip(exchange, BOXES);
}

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

bool needsDronePart(const Exchange& exchange, std::int64_t kind) {
  return missingParts(exchange, kind) > 0;
}

const Feature features::drone = {
    .rows = ROWS,
    .values =
        "droneTime droneWhere droneGold droneItem*3 droneItemBuy*3 droneFoodCategory*4 droneFoodId*4 "
        "droneFoodCnt*4 droneFoodGold*4",
    .atReturn = beginDay,
    .atLogin = [](Player& shown, const Game&) { tellBoxes(shown, BOXES); },
};

}  // namespace server
