#include <algorithm>

#include "Classes/rules/SideDishes.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Packs.h"
#include "server/requests/Premises.h"
#include "server/requests/Prizes.h"
#include "server/requests/SideDishes.h"

namespace server {
namespace {

// What has come out of the machine in so many draws. Its level brings more and better prizes; all but gold
// and side dishes come once at most.
void draw(Exchange& exchange, std::int64_t draws) {
  const Premises premises(exchange.player, 0);
  const std::int64_t level = premises.level(1, 0);
  const std::int64_t bonus = std::min<std::int64_t>(level, 2);
  const bool hasCafe = premises.level(20, 0) > 0;
  std::int64_t used = drawRecipePiece(exchange) + drawAmount(exchange, rules::VIRORU, bonus + 3) +
                      drawAmount(exchange, rules::DIAMOND, level >= 2 ? 1 : 0) +
                      drawPart(exchange, rules::BOAT_PART, level >= 1) +
                      drawPart(exchange, rules::DRONE_PART, level >= 1 && premises.level(9, 0) > 0) +
                      drawPart(exchange, rules::STORE_PART, hasCafe) +
                      drawPart(exchange, rules::PANTRY_PART, hasCafe);
  used += drawSideDishes(exchange, draws, rules::BEST_SIDE_DISH);

  const std::int64_t mostGold = (bonus + 3) * 1000;
  const std::int64_t gold = exchange.fields.amount("gold");
  used += (gold + mostGold - 1) / mostGold;
  if (used > draws || gold % 1000 != 0) refuseDamaged("gold");
  exchange.player.earn("gold", gold);
  exchange.player.earn("done.gachaCnt", draws);
}

void drawOnce(Exchange& exchange) {
  exchange.player.pay(exchange.fields.amount("freeGacha") > 0 ? "freeGacha" : "gacha", 1);
  draw(exchange, 1);
}

void drawTen(Exchange& exchange) {
  draw(exchange, 10);
}

void buyTickets(Exchange& exchange) {
  buyPack(exchange, "info/deco/deco32_info.xml", rules::LOTTERY_TICKET);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {931, Proof::Counted, "buy lottery tickets", "", "", "", buyTickets},
    {912, Proof::Signed, "lottery", "", "", "foodstuffStorageInfo tutorial", drawOnce},
    {920, Proof::Signed, "ten lotteries", "", "gacha=10", "foodstuffStorageInfo", drawTen},
};

}  // namespace

const Feature features::lottery = {
    .rows = ROWS,
    .values = "gacha freeGacha",
};

}  // namespace server
