#include "server/requests/GradeTest.h"

#include <algorithm>
#include <string>
#include <tuple>

#include "Classes/rules/GradeTest.h"
#include "server/Answer.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Contests.h"
#include "server/requests/Earnings.h"
#include "server/requests/Floor.h"
#include "server/requests/Premises.h"
#include "server/requests/Reputation.h"

namespace server {
namespace {

constexpr const char* BEGAN = "testBegan";
constexpr const char* REPORTED = "testReported";  // the figures of the last one
constexpr const char* SALES = "testSales";        // of both floors since it began
constexpr const char* DEAREST = "testDearest";    // portion among them

void startTest(Exchange& exchange) {
  exchange.player.set(onFloor(exchange, BEGAN), exchange.game.now());
  exchange.player.set(onFloor(exchange, SALES), 0);
  exchange.player.set(onFloor(exchange, DEAREST), 0);
}

// The game counts frames, of which none comes early.
void checkTime(const Exchange& exchange) {
  constexpr std::int64_t tolerance = 15;  // a clock may be put right by ten meanwhile
  const std::int64_t began = exchange.player.number(onFloor(exchange, BEGAN));
  if (began == 0) {
    throw Refusal{NOT_POSSIBLE, {"진행 중인 테스트가 없습니다.", "There is no test running."}};
  }
  if (exchange.game.now() - began < rules::TEST_SECONDS - tolerance) {
    throw Refusal{NOT_POSSIBLE, {"테스트가 아직 끝나지 않았습니다.", "The test isn't over yet."}};
  }
}

// So many guests the tested floor has at a time, at most.
std::int64_t guestsOf(const Exchange& exchange) {
  const Player& player = exchange.player;
  const std::int64_t bonus =
      Premises(player, 0).level(rules::UPGRADE_FOOD_BANK, 0) == 0
          ? 0
          : std::min<std::int64_t>(player.number("foodBankLevel") + 1, rules::MOST_BONUS_GUESTS);
  return rules::guestsFor(reputationOf(exchange.game, player, floorOf(exchange))) + bonus;
}

// Its cashiers serve one guest after the other.
std::int64_t mostPayments(const Exchange& exchange) {
  const int floor = floorOf(exchange);
  const Premises premises(exchange.player, floor);
  std::int64_t payments = 0;
  for (const pugi::xml_node cashier : premises.items("ca")) {
    const std::int64_t level =
        premises.level(rules::UPGRADE_CASHIERS[floor], cashier.attribute("i").as_llong());
    payments += rules::TEST_FRAMES / rules::framesToPay(level);
  }
  return payments;
}

// Counts are cut, not refused: guests who find no way to a cashier, or no end to the queue, have left their
// tips all the same. One may also tip in time for the test and pay too late for it, so the score is held to
// what was sold as well. What no game sends is a dearer dish than it sold, and more than its own figures
// make.
std::int64_t checkedScore(const Exchange& exchange) {
  const Fields& fields = exchange.fields;
  const std::int64_t dearest = exchange.player.number(onFloor(exchange, DEAREST));
  const std::int64_t payments = mostPayments(exchange);
  // Who has left a tip may still stand in the queue.
  const std::int64_t tips = payments + guestsOf(exchange);
  std::int64_t told = 0;
  std::int64_t most = 0;
  for (const auto& [highest, limit, count, times] :
       {std::tuple{"maxPrice", dearest, "sellCnt", payments},
        std::tuple{"maxTip", mostTips(exchange, dearest), "tipCnt", tips}}) {
    if (fields.amount(highest) > limit) refuseDamaged(highest);
    if (fields.amount(count) > rules::TEST_FRAMES) refuseDamaged(count);
    told += fields.amount(highest) * fields.amount(count);
    most += fields.amount(highest) * std::min(fields.amount(count), times);
  }
  const std::int64_t score = fields.amount("score");
  if (score > told) refuseDamaged("score");
  return std::min({score, most, exchange.player.number(onFloor(exchange, SALES))});
}

std::string figuresOf(const Fields& fields) {
  std::string all;
  for (const char* figure : {"score", "maxPrice", "maxTip", "sellCnt", "tipCnt", "frameCnt"})
    all += fields.text(figure) + " ";
  return all;
}

void endTest(Exchange& exchange) {
  Player& player = exchange.player;
  const std::string began = onFloor(exchange, BEGAN);
  const std::string reported = onFloor(exchange, REPORTED);
  const std::string figures = figuresOf(exchange.fields);
  // The answer got lost, and the game asks again.
  if (player.number(began) == 0 && player.text(reported) == figures) return;
  checkTime(exchange);
  const std::int64_t score = checkedScore(exchange);
  player.set(began, 0);
  player.set(reported, figures);
  if (floorOf(exchange) == 0) player.earn("done.testScore", score);
  for (const std::string& best :
       {onFloor(exchange, "bestScore"), resultOfWeek(floorOf(exchange), rules::GRADE_CONTEST)})
    player.set(best, std::max(score, player.number(best)));
}

void tellScores(Player& shown, const Game& /*game*/) {
  for (const int floor : {0, 1})
    shown.set(onFloor(floor, "bestScoreThisWeek"), shown.number(resultOfWeek(floor, rules::GRADE_CONTEST)));
}

// No test outlives the game in which it runs.
void breakOff(Player& player, const Game& /*game*/) {
  for (const int floor : {0, 1}) player.set(onFloor(floor, BEGAN), 0);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {1025, Proof::Signed, "start a grade test", "", "", "", startTest},
    {1074, Proof::Signed, "end a grade test", "", "", "", endTest},
};

}  // namespace

void countForTest(Player& player, std::int64_t gold, std::int64_t dearest) {
  for (const int floor : {0, 1}) {
    if (player.number(onFloor(floor, BEGAN)) == 0) continue;
    player.earn(onFloor(floor, SALES), gold);
    player.set(onFloor(floor, DEAREST), std::max(dearest, player.number(onFloor(floor, DEAREST))));
  }
}

const Feature features::gradeTest = {
    .rows = ROWS,
    .values = "rankingScore bestScore",
    .dayValues = "rankingScore bestScoreThisWeek cafe.bestScoreThisWeek",
    .atReturn = breakOff,
    .atLogin = tellScores,
    .atCafe = tellScores,
};

}  // namespace server
