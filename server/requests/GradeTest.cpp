#include <algorithm>
#include <string>
#include <utility>

#include "server/Answer.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Floor.h"
#include "server/requests/Recipes.h"
#include "server/requests/Week.h"

namespace server {
namespace {

constexpr const char* BEGAN = "testBegan";

void startTest(Exchange& exchange) {
  exchange.player.set(onFloor(exchange, BEGAN), exchange.game.now());
}

// The game counts frames, of which none comes early.
void checkTime(const Exchange& exchange) {
  constexpr std::int64_t seconds = 180;
  constexpr std::int64_t tolerance = 5;
  const std::int64_t began = exchange.player.number(onFloor(exchange, BEGAN));
  if (began == 0) {
    throw Refusal{NOT_POSSIBLE, {"진행 중인 테스트가 없습니다.", "There is no test running."}};
  }
  if (exchange.game.now() - began < seconds - tolerance) {
    throw Refusal{NOT_POSSIBLE, {"테스트가 아직 끝나지 않았습니다.", "The test isn't over yet."}};
  }
}

// A guest may tip in time for the test and pay too late for it, so tips are held to the dearest dish as well.
std::int64_t checkedScore(const Exchange& exchange) {
  const Fields& fields = exchange.fields;
  const std::int64_t dearest = dearestPortion(exchange);
  double most = 0;  // the counts may be any number
  for (const auto& [highest, count] : {std::pair{"maxPrice", "sellCnt"}, std::pair{"maxTip", "tipCnt"}}) {
    if (fields.amount(highest) > dearest) refuseDamaged(highest);
    most += static_cast<double>(fields.amount(highest)) * static_cast<double>(fields.amount(count));
  }
  const std::int64_t score = fields.amount("score");
  if (static_cast<double>(score) > most) refuseDamaged("score");
  return score;
}

void endTest(Exchange& exchange) {
  Player& player = exchange.player;
  checkTime(exchange);
  player.set(onFloor(exchange, BEGAN), 0);
  const std::int64_t score = checkedScore(exchange);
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
