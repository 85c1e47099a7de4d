/*
 * Runs the delivery car of the second floor's cafe, from its purchase through packing and the trip
 * to the payment. The shared trip methods do most of the work on the values that begin with
 * "cafe.car". The car's level decides how much a box holds, how long the trip takes and what
 * experience it brings.
 */
#include "Classes/rules/Delivery.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Player.h"
#include "server/Refusal.h"
#include "server/requests/Events.h"
#include "server/requests/Premises.h"
#include "server/requests/Prizes.h"
#include "server/requests/Trips.h"

namespace server {
namespace {

// Tells the shared methods which values to use, how many boxes there are and that the dishes
// belong to floor 1.
constexpr Boxes BOXES{.vehicle = "cafe.car", .count = rules::CAR_BOXES, .floor = 1};

int levelOfCar(const Player& player) {
  return static_cast<int>(levelOfVehicle(player, rules::UPGRADE_CAR));
}

void upgrade(Exchange& exchange) {
  const Player& player = exchange.player;
  // Only the purchase, from level 0, has these conditions, and both must be met: enough "ov" in
  // the cafe and a high enough best score. Later upgrades go straight to raiseVehicle. The car's
  // level is kept with floor 0, though it drives for floor 1.
  if (Premises(player, 0).level(rules::UPGRADE_CAR, 0) == 0 &&
      (Premises(player, 1).count("ov") < rules::CHEFS_FOR_CAR ||
       player.number("cafe.bestScore") < rules::SCORE_FOR_CAR)) {
    throw Refusal{NOT_POSSIBLE,
                  {"2층 디저트 카페에는 아직 전기차를 살 수 없습니다.", "The cafe isn't ready for a car."}};
  }
  raiseVehicle(exchange, rules::UPGRADE_CAR, "cafe.car");
}

void pack(Exchange& exchange) {
  packBox(exchange, BOXES, rules::carRoom(levelOfCar(exchange.player)));
}

void start(Exchange& exchange) {
  const int level = levelOfCar(exchange.player);
  // The trip begins first, so that one which is refused brings neither a part nor experience.
  beginPackedTrip(exchange, BOXES, rules::carSeconds(level),
                  shownPercent(exchange, "carBonus", rules::EVENT_CAR));
  drawPart(exchange, rules::PANTRY_PART, true);
  exchange.player.earn("exp", rules::carExp(level));
}

void getBack(Exchange& exchange) {
  finishTrip(exchange, "cafe.car");
}

void collect(Exchange& exchange) {
  collectPackedTrip(exchange, BOXES);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {1294, Proof::Counted, "upgrade the car", "", "", "", upgrade},
    {3900, Proof::Reported, "pack a box for the car", "", "", "", pack},
    {3901, Proof::Signed, "the car leaves", "done.carCnt=1", "", "", start},
    {3903, Proof::Signed, "have the car back now", "", "", "", getBack},
    {3902, Proof::Signed, "the car's payment", "done.cafeQuest2Cnt=1", "", "", collect},
};

}  // namespace

// The boxes are laid out for the answer in the copy that tellCafe makes, which leaves the player's
// record alone.
const Feature features::car = {
    .rows = ROWS,
    .cafeValues =
        "carTime carGold carBonus carWhere carFoodCategory*3 carFoodId*3 carFoodCnt*3 carFoodGold*3",
    .atCafe = [](Player& shown, const Game&) { tellBoxes(shown, BOXES); },
};

}  // namespace server
