/*
 * Lets piles of treasure gather on both floors and pays out what the player finds in them. For
 * each floor, "treasureCnt" counts the piles that lie there and "treasureAt" is the moment up to
 * which its timer has been used; roomFor limits how many can be added. growWhileAway catches up at
 * the player's return, growTreasure adds one pile per request, and clearPiles takes piles away and
 * draws what was in them.
 */
#include <algorithm>

#include "Classes/rules/Restaurant.h"
#include "Classes/rules/Upgrades.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Events.h"
#include "server/requests/Floor.h"
#include "server/requests/Premises.h"
#include "server/requests/Prizes.h"
#include "server/requests/Shown.h"
#include "server/requests/SideDishes.h"

namespace server {
namespace {

// While the player is there, the game asks for each treasure. Its timer runs on when there is no room for
// one.

std::int64_t roomFor(const Player& player, int floor) {
  const int most = floor == 0
                       ? rules::mostTreasures(player.number("level"))
                       : rules::mostTreasuresInCafe(Premises(player, 1).level(rules::UPGRADE_MANAGER, 0));
  // A count above the most, such as 7 with 5 allowed, gives 0 and not -2.
  return std::max<std::int64_t>(most - player.number(onFloor(floor, "treasureCnt")), 0);
}

// Moves the timer on to that moment; answers how often it has rung.
std::int64_t runTimer(Player& player, int floor, std::int64_t until) {
  const std::int64_t last = player.number(onFloor(floor, "treasureAt"));
  // If the period were 600, a timer at 1000 and an `until` of 2500 would give 2 rings and move the
  // timer to 2200; the 300 left over count for the next ring. An `until` before the timer changes
  // nothing.
  const std::int64_t rings = std::max<std::int64_t>(until - last, 0) / rules::TREASURE_SECONDS;
  player.set(onFloor(floor, "treasureAt"), last + rings * rules::TREASURE_SECONDS);
  return rings;
}

bool hasFloor(const Player& player, int floor) {
  return floor == 0 || !player.text("cafe.decoInfo").empty();
}

void growWhileAway(Player& player, const Game& game) {
  for (const int floor : {0, 1}) {
    if (!hasFloor(player, floor)) continue;
    // The timer also moves past rings that found no room: 4 rings with room for 2 add 2 piles, and
    // the others are lost.
    player.earn(onFloor(floor, "treasureCnt"),
                std::min(runTimer(player, floor, game.now()), roomFor(player, floor)));
  }
}

template <int floor>
void growTreasure(Exchange& exchange) {
  Player& player = exchange.player;
  const std::int64_t next = player.number(onFloor(floor, "treasureAt")) + rules::TREASURE_SECONDS;
  if (!hasFloor(player, floor) || roomFor(player, floor) == 0 || exchange.game.now() < next - LATENESS) {
    throw Refusal{NOT_POSSIBLE, {"아직 보물이 없습니다.", "There is no treasure yet."}};
  }
  player.earn(onFloor(floor, "treasureCnt"), 1);
  // The timer goes to `next`, not to now: a late request loses no time, and one that came early
  // within LATENESS gains none.
  player.set(onFloor(floor, "treasureAt"), next);
}

// Answers how many other things were found.
std::int64_t findThings(Exchange& exchange, int floor) {
  if (floor == 1) return drawPart(exchange, rules::STORE_PART, true);
  return drawRecipePiece(exchange) + drawNeededPart(exchange, rules::UPGRADE_FOOD_TRUCK, rules::TRUCK_PART) +
         drawAmount(exchange, rules::VIRORU, 1) + drawAmount(exchange, rules::LOTTERY_TICKET, 1) +
         drawSideDishes(exchange, 1, 0);
}

// Experience and gold lie in each, and in the place of one pile's gold there may be something else.
void clearPiles(Exchange& exchange, int floor, std::int64_t piles) {
  Player& player = exchange.player;
  // Paid first, so that roomFor below gives the room afterwards. With 5 allowed and 5 there,
  // clearing 2 leaves room for 2, which means it was full; with 4 there the room is 3, and the
  // timer is left alone.
  player.pay(onFloor(floor, "treasureCnt"), piles);
  // Until now there was no room for another.
  if (roomFor(player, floor) <= piles) runTimer(player, floor, exchange.game.now() - LATENESS);
  player.earn(floor == 0 ? "done.treasureCnt" : "done.treasureCnt2", piles);
  player.earn("exp", piles * rules::TREASURE_EXP);

  const std::int64_t things = findThings(exchange, floor);
  // One find at most, however many piles are cleared at once.
  if (things > 1) refuseDamaged("treasure");
  const std::int64_t score = player.number(onFloor(floor, "bestScore"));
  // 5 piles with one find give the gold of 4; a single pile with a find gives none.
  const std::int64_t gold = (piles - things) * rules::goldOfTreasure(gradeOf(exchange.game, score));
  const rules::EventKind event = floor == 0 ? rules::EVENT_CLEANING : rules::EVENT_CAFE_CLEANING;
  drawAmount(exchange, rules::GOLD, gold + shownTip(exchange, "gold", gold, event));
}

template <int floor>
void findTreasure(Exchange& exchange) {
  clearPiles(exchange, floor, 1);
}

template <int floor>
void findAllTreasures(Exchange& exchange) {
  const std::int64_t piles = exchange.fields.amount("treasureCnt");
  // Clearing them all at once takes a "cl" on that floor.
  if (piles == 0 || !Premises(exchange.player, floor).count("cl")) refuseDamaged("treasureCnt");
  clearPiles(exchange, floor, piles);
}

void tellTime(Player& shown, const Game& game) {
  // The game is told the seconds gone by, not the moment that is stored.
  shown.set("treasureTime", game.now() - shown.number("treasureAt"));
}

void tellCafeTime(Player& shown, const Game& game) {
  shown.set("cafe.treasureTime", game.now() - shown.number("cafe.treasureAt"));
}

void begin(Player& player, const Game& game) {
  // With the timer left at 0, growWhileAway would count rings from time 0 and fill all the room at
  // once.
  player.set("treasureAt", game.now());
  player.set("treasureWait", rules::TREASURE_SECONDS);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {910, Proof::Signed, "a treasure appears", "", "", "", growTreasure<0>},
    {911, Proof::Signed, "a treasure is found", "", "", "foodstuffStorageInfo", findTreasure<0>},
    {1911, Proof::Signed, "the cleaner finds all treasures", "", "", "foodstuffStorageInfo",
     findAllTreasures<0>},
    {1201, Proof::Signed, "a treasure appears in the cafe", "", "", "", growTreasure<1>},
    {1202, Proof::Signed, "a treasure is found in the cafe", "", "", "", findTreasure<1>},
    {1203, Proof::Signed, "the cafe's cleaner finds all treasures", "", "", "", findAllTreasures<1>},
};

}  // namespace

const Feature features::treasures = {
    .rows = ROWS,
    .values = "treasureTime treasureCnt treasureWait",
    .cafeValues = "treasureTime treasureCnt",
    .atReturn = growWhileAway,
    .atLogin = tellTime,
    .atCafe = tellCafeTime,
    .atStart = begin,
};

}  // namespace server
