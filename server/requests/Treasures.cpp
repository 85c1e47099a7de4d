#include <algorithm>

#include "Classes/rules/Restaurant.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Premises.h"
#include "server/requests/Prizes.h"
#include "server/requests/Shown.h"
#include "server/requests/SideDishes.h"

namespace server {
namespace {

// While the player is there, the game asks for each treasure. Its timer runs on when there is no room for
// one.

std::int64_t roomFor(const Player& player) {
  const int most = rules::mostTreasures(player.number("level"));
  return std::max<std::int64_t>(most - player.number("treasureCnt"), 0);
}

// Moves the timer on to that moment; answers how often it has rung.
std::int64_t runTimer(Player& player, std::int64_t until) {
  const std::int64_t last = player.number("treasureAt");
  const std::int64_t rings = std::max<std::int64_t>(until - last, 0) / rules::TREASURE_SECONDS;
  player.set("treasureAt", last + rings * rules::TREASURE_SECONDS);
  return rings;
}

void growWhileAway(Player& player, const Game& game) {
  player.earn("treasureCnt", std::min(runTimer(player, game.now()), roomFor(player)));
}

void growTreasure(Exchange& exchange) {
  Player& player = exchange.player;
  const std::int64_t next = player.number("treasureAt") + rules::TREASURE_SECONDS;
  if (roomFor(player) == 0 || exchange.game.now() < next - LATENESS) {
    throw Refusal{NOT_POSSIBLE, {"아직 보물이 없습니다.", "There is no treasure yet."}};
  }
  player.earn("treasureCnt", 1);
  player.set("treasureAt", next);
}

// Experience and gold lie in each, and in the place of one pile's gold there may be something else.
void clearPiles(Exchange& exchange, std::int64_t piles) {
  Player& player = exchange.player;
  player.pay("treasureCnt", piles);
  // Until now there was no room for another.
  if (roomFor(player) <= piles) runTimer(player, exchange.game.now() - LATENESS);
  player.earn("done.treasureCnt", piles);
  player.earn("exp", piles * rules::TREASURE_EXP);

  const bool hasTruck = Premises(player, 0).level(7, 0) > 0;
  const std::int64_t things = drawRecipePiece(exchange) + drawPart(exchange, rules::TRUCK_PART, hasTruck) +
                              drawAmount(exchange, rules::VIRORU, 1) +
                              drawAmount(exchange, rules::LOTTERY_TICKET, 1) + drawSideDishes(exchange, 1, 0);
  if (things > 1) refuseDamaged("treasure");
  // No event that brings more gold runs yet.
  drawAmount(exchange, rules::GOLD,
             (piles - things) * rules::goldOfTreasure(gradeOf(exchange.game, player.number("bestScore"))));
}

void findTreasure(Exchange& exchange) {
  clearPiles(exchange, 1);
}

void findAllTreasures(Exchange& exchange) {
  const std::int64_t piles = exchange.fields.amount("treasureCnt");
  if (piles == 0 || !Premises(exchange.player, 0).count("cl")) refuseDamaged("treasureCnt");
  clearPiles(exchange, piles);
}

void tellTime(Player& shown, const Game& game) {
  shown.set("treasureTime", game.now() - shown.number("treasureAt"));
}

void begin(Player& player, const Game& game) {
  player.set("treasureAt", game.now());
  player.set("treasureWait", rules::TREASURE_SECONDS);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {910, Proof::Signed, "a treasure appears", "", "", "", growTreasure},
    {911, Proof::Signed, "a treasure is found", "", "", "foodstuffStorageInfo", findTreasure},
    {1911, Proof::Signed, "the cleaner finds all treasures", "", "", "foodstuffStorageInfo",
     findAllTreasures},
};

}  // namespace

const Feature features::treasures = {
    .rows = ROWS,
    .values = "treasureTime treasureCnt treasureWait",
    .atReturn = growWhileAway,
    .atLogin = tellTime,
    .atStart = begin,
};

}  // namespace server
