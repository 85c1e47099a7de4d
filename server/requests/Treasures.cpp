#include <algorithm>

#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"

namespace server {
namespace {

constexpr std::int64_t TREASURE_SECONDS = 1800;

void growTreasure(Exchange& exchange) {
  Player& player = exchange.player;
  const std::int64_t most = std::min<std::int64_t>(player.number("level") / 5, 9) + 1;
  const std::int64_t last = player.number("treasureAt");
  if (player.number("treasureCnt") >= most || exchange.game.now() - last < TREASURE_SECONDS) {
    throw Refusal{NOT_POSSIBLE, {"아직 보물이 없습니다.", "There is no treasure yet."}};
  }
  player.earn("treasureCnt", 1);
  player.set("treasureAt", last + TREASURE_SECONDS);
}

// One thing in each, and no more than the best grade brings during the best event.
void findTreasure(Exchange& exchange) {
  constexpr std::int64_t mostGold = 10'000;
  const Fields& found = exchange.fields;
  if (found.amount("cash") > 1 || found.amount("gacha") > 1 || found.amount("exp") != 5 ||
      found.amount("gold") > mostGold) {
    refuseDamaged("treasure");
  }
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
