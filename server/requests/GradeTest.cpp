#include <algorithm>
#include <string>

#include "server/Answer.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Floor.h"
#include "server/requests/Week.h"

namespace server {
namespace {

void startTest(Exchange& exchange) {
  exchange.player.set(onFloor(exchange, "testRuns"), 1);
}

void endTest(Exchange& exchange) {
  Player& player = exchange.player;
  const std::string runs = onFloor(exchange, "testRuns");
  if (player.number(runs) == 0) {
    throw Refusal{NOT_POSSIBLE, {"진행 중인 테스트가 없습니다.", "There is no test running."}};
  }
  player.set(runs, 0);
  const std::int64_t score = exchange.fields.amount("score");
  for (const std::string& name : {std::string("bestScore"), weekScore(exchange.game.now())}) {
    const std::string best = onFloor(exchange, name);
    player.set(best, std::max(score, player.number(best)));
  }
}

void rankOfWeek(Exchange& exchange) {
  const std::string name = weekScore(exchange.game.now());
  const std::int64_t own = exchange.player.number(name);
  exchange.answer.add("weeklyRank", own == 0 ? 0 : 1 + exchange.game.store().countAbove(name, own));
}

void tellScore(Player& shown, const Game& game) {
  shown.set("bestScoreThisWeek", shown.number(weekScore(game.now())));
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {1025, Proof::Signed, "start a grade test", "", "", "", startTest},
    {1074, Proof::Signed, "end a grade test", "", "", "", endTest},
    {2015, Proof::Session, "weekly rank", "", "", "", rankOfWeek},
};

}  // namespace

const Feature features::gradeTest = {
    .rows = ROWS,
    .values = "rankingScore bestScore bestScoreThisWeek",
    .atLogin = tellScore,
};

}  // namespace server
