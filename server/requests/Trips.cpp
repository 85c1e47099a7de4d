/*
 * Keeps a vehicle's trip in the player's record, under keys that begin with the vehicle's name.
 * beginTrip stores the return time, the gold and the bonus, finishTrip brings the return forward
 * for a payment, and collectTrip pays out and sets the gold back to 0. Gold above 0 is therefore
 * the mark of a trip that hasn't been collected yet. For vehicles with boxes, packBox fills one
 * box at a time, beginPackedTrip adds up their gold and collectPackedTrip empties them again.
 */
#include "server/requests/Trips.h"

#include <algorithm>

#include "Classes/rules/Delivery.h"
#include "Classes/rules/Prices.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Player.h"
#include "server/Refusal.h"
#include "server/requests/Premises.h"
#include "server/requests/Recipes.h"
#include "server/requests/Shown.h"
#include "server/requests/Upgrades.h"

namespace server {
namespace {

// Boxes count from 0 in the code and from 1 in the keys: "drone", "Cnt" and box 0 make
// "droneFoodCnt1".
std::string inBox(const Boxes& boxes, const char* what, std::int64_t box) {
  return std::string(boxes.vehicle) + "Food" + what + std::to_string(box + 1);
}

}  // namespace

void refuseTrip() {
  throw Refusal{NOT_POSSIBLE, {"지금은 배달할 수 없습니다.", "There is no such delivery now."}};
}

std::int64_t levelOfVehicle(const Player& player, rules::UpgradeCategory category) {
  const std::int64_t level = Premises(player, 0).level(category, 0);
  if (level < 1) refuseTrip();
  return level;
}

void raiseVehicle(Exchange& exchange, rules::UpgradeCategory category, const std::string& vehicle,
                  std::optional<rules::Tier> tier) {
  const Player& player = exchange.player;
  // The tier matters only at level 0. Once the vehicle has been raised, later levels don't ask for
  // it.
  if (tier && Premises(player, 0).level(category, 0) == 0 && !hasTier(exchange.game, player, *tier))
    throw Refusal{NOT_POSSIBLE, {"더 높은 등급이 필요합니다.", "This takes a better grade."}};
  if (player.number(vehicle + "Time") > exchange.game.now() + LATENESS) refuseTrip();
  raiseLevel(exchange, category);
}

// The game's clock tells when it is back, as the player was told. It can't have left before it was back from
// the last trip.
void beginTrip(Exchange& exchange, const std::string& vehicle, std::int64_t seconds, std::int64_t gold,
               std::int64_t bonus) {
  Player& player = exchange.player;
  // Without a dot, find answers npos, and npos + 1 wraps round to 0, so "bike" stays whole while
  // "cafe.car" becomes "car".
  const std::string name = vehicle.substr(vehicle.find('.') + 1);
  const std::int64_t now = exchange.game.now();
  // With 600 seconds and a last return 10 seconds ago, which is within LATENESS, the earliest
  // return is now + 590.
  const std::int64_t earliest = std::max(now - LATENESS, player.number(vehicle + "Time")) + seconds;
  // std::clamp needs a lower bound that isn't above the upper one. A stored return far enough
  // ahead could push `earliest` past the usual limit, so the limit rises with it.
  player.set(vehicle + "Time", std::clamp(exchange.fields.amount(name + "Time"), earliest,
                                          std::max(earliest, now + seconds + LATENESS)));
  player.set(vehicle + "Gold", gold);
  player.set(vehicle + "Bonus", bonus);
}

int findExp(Exchange& exchange) {
  const int best = rules::mostLuck(exchange.player.number("level"));
  const std::int64_t exp = exchange.fields.amount("exp");
  if (exp < rules::EXP_OF_LUCK || exp > best * rules::EXP_OF_LUCK) refuseDamaged("exp");
  exchange.player.earn("exp", exp);
  return best;
}

void finishTrip(Exchange& exchange, const std::string& vehicle) {
  Player& player = exchange.player;
  if (player.number(vehicle + "Gold") == 0) refuseTrip();
  payNotToWait(exchange, player.number(vehicle + "Time") - exchange.game.now(), rules::priceToFinishUpgrade);
  // A return that has already passed keeps its earlier time, since beginTrip counts the next
  // departure from it.
  player.set(vehicle + "Time", std::min(player.number(vehicle + "Time"), exchange.game.now()));
}

void collectTrip(Exchange& exchange, const std::string& vehicle) {
  Player& player = exchange.player;
  const std::int64_t gold = player.number(vehicle + "Gold");
  if (gold == 0 || player.number(vehicle + "Time") > exchange.game.now() + LATENESS) refuseTrip();
  // The division drops fractions: 150 gold with a bonus of 25 brings 150 + 37 = 187.
  player.earn("gold", gold + gold * player.number(vehicle + "Bonus") / 100);
  // This makes a second collection fail. The time stays, because beginTrip still needs it.
  player.set(vehicle + "Gold", 0);
}

// --- What the player packs

void packBox(Exchange& exchange, const Boxes& boxes, std::int64_t portions) {
  Player& player = exchange.player;
  const std::int64_t box = exchange.fields.amount("box");
  if (box >= boxes.count) refuseDamaged("box");
  const std::string vehicle = boxes.vehicle;
  if (player.number(vehicle + "Gold") > 0 || player.number(inBox(boxes, "Cnt", box)) > 0) refuseTrip();
  const std::int64_t category = exchange.fields.amount("foodCategory");
  const std::int64_t food = exchange.fields.amount("foodId");
  // The answer is stored with the box and becomes part of the trip's gold in beginPackedTrip.
  const std::int64_t gold = sellOrder(exchange, {Thing::DISH, {boxes.floor, category, food}}, portions);
  player.set(inBox(boxes, "Category", box), category);
  player.set(inBox(boxes, "Id", box), food);
  player.set(inBox(boxes, "Cnt", box), portions);
  player.set(inBox(boxes, "Gold", box), gold);
}

void beginPackedTrip(Exchange& exchange, const Boxes& boxes, std::int64_t seconds, std::int64_t bonus) {
  const Player& player = exchange.player;
  const std::string vehicle = boxes.vehicle;
  if (player.number(vehicle + "Gold") > 0) refuseTrip();
  std::int64_t gold = 0;
  for (int box = 0; box < boxes.count; ++box) {
    // One empty box is enough to refuse the whole trip.
    if (player.number(inBox(boxes, "Cnt", box)) == 0) refuseTrip();
    gold += player.number(inBox(boxes, "Gold", box));
  }
  beginTrip(exchange, vehicle, seconds, gold, bonus);
}

void collectPackedTrip(Exchange& exchange, const Boxes& boxes) {
  const std::string vehicle = boxes.vehicle;
  // This goes first because it refuses while the vehicle is away, and the boxes must stay packed
  // then.
  collectTrip(exchange, vehicle);
  Player& player = exchange.player;
  for (int box = 0; box < boxes.count; ++box)
    for (const char* what : {"Category", "Id", "Cnt", "Gold"}) player.set(inBox(boxes, what, box), 0);
  player.set(vehicle + "Where", (player.number(vehicle + "Where") + 1) % rules::PACKED_CUSTOMERS);
}

void tellBoxes(Player& shown, const Boxes& boxes) {
  for (int box = 0; box < boxes.count; ++box) {
    if (shown.number(inBox(boxes, "Cnt", box)) > 0) continue;
    shown.set(inBox(boxes, "Category", box), -1);
    shown.set(inBox(boxes, "Id", box), -1);
  }
}

}  // namespace server
