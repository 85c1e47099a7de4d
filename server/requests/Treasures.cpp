#include "Classes/rules/Restaurant.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Premises.h"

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

// The side dish in some of them is told by the storage that comes along.
void findTreasure(Exchange& exchange) {
  constexpr int eventBonus = 0;  // no event that brings more gold runs yet
  const Fields& found = exchange.fields;
  const int grade = gradeOf(exchange.game, exchange.player.number("bestScore"));
  int things = found.amount("coupon") > 0 ? 1 : 0;
  for (const rules::Good good : {rules::GOLD, rules::VIRORU, rules::LOTTERY_TICKET}) {
    const std::int64_t count = found.amount(rules::balanceOf(good));
    if (count > 0) ++things;
    if (!rules::canBeTreasure(good, count, grade, eventBonus)) refuseDamaged("treasure");
  }
  if (things > 1 || !rules::canBeTreasure(rules::EXP, found.amount("exp"), grade, eventBonus))
    refuseDamaged("treasure");
}

void tellTime(Player& shown, std::int64_t now) {
  shown.set("treasureTime", now - shown.number("treasureAt"));
}

void begin(Player& player, std::int64_t now) {
  player.set("treasureAt", now);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {910, Proof::Signed, "a treasure appears", "", "", "", growTreasure},
    {911, Proof::Signed, "a treasure is found", "gold cash gacha coupon#=coupon exp done.treasureCnt=1",
     "treasureCnt=1", "foodstuffStorageInfo", findTreasure},
};

}  // namespace

const Feature features::treasures = {
    .rows = ROWS,
    .values = "treasureTime treasureCnt treasureWait",
    .atLogin = tellTime,
    .atStart = begin,
};

}  // namespace server
