#include "Classes/rules/Restaurant.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Premises.h"
#include "server/requests/Prizes.h"
#include "server/requests/SideDishes.h"

namespace server {
namespace {

void growTreasure(Exchange& exchange) {
  Player& player = exchange.player;
  const std::int64_t last = player.number("treasureAt");
  if (player.number("treasureCnt") >= rules::mostTreasures(player.number("level")) ||
      exchange.game.now() - last < rules::TREASURE_SECONDS) {
    throw Refusal{NOT_POSSIBLE, {"아직 보물이 없습니다.", "There is no treasure yet."}};
  }
  player.earn("treasureCnt", 1);
  player.set("treasureAt", last + rules::TREASURE_SECONDS);
}

// One thing lies in each, beside the experience.
void findTreasure(Exchange& exchange) {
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
    .atLogin = tellTime,
    .atStart = begin,
};

}  // namespace server
