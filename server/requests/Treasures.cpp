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

// One thing lies in each, beside the experience.
void findTreasure(Exchange& exchange) {
  // Until now there was no room for another.
  if (roomFor(exchange.player) <= 1) runTimer(exchange.player, exchange.game.now() - LATENESS);
  constexpr int eventBonus = 0;  // no event that brings more gold runs yet
  const int grade = gradeOf(exchange.game, exchange.player.number("bestScore"));
  int things = drawRecipePiece(exchange) + static_cast<int>(drawSideDishes(exchange, 1, 0));
  for (const rules::Good good : {rules::GOLD, rules::VIRORU, rules::LOTTERY_TICKET}) {
    const std::int64_t count = exchange.fields.amount(rules::balanceOf(good));
    if (!rules::canBeTreasure(good, count, grade, eventBonus)) refuseDamaged("treasure");
    things += drawAmount(exchange, good, count);
  }
  if (things > 1) refuseDamaged("treasure");
  exchange.player.earn({rules::EXP, rules::TREASURE_EXP});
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
    {911, Proof::Signed, "a treasure is found", "done.treasureCnt=1", "treasureCnt=1", "foodstuffStorageInfo",
     findTreasure},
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
