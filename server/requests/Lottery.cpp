/*
 * Books what the game's lottery draws have brought. The game names its winnings in the request,
 * and draw() holds them against the odds at the lottery machine's level before they count. It
 * first takes off the draws that brought something else; the rest must have brought gold, so the
 * amount of gold has to fit their number. Single and tenfold draws share this path and differ only
 * in how they are paid.
 */
#include <algorithm>
#include <sstream>
#include <string>

#include "Classes/rules/Lottery.h"
#include "Classes/rules/Machines.h"
#include "Classes/rules/Recipes.h"
#include "Classes/rules/SideDishes.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Packs.h"
#include "server/requests/PartNeeds.h"
#include "server/requests/Premises.h"
#include "server/requests/Prizes.h"
#include "server/requests/SideDishes.h"

namespace server {
namespace {

// "0,2,11/" for each, in the order in which they came.
Things namedSideDishes(const std::string& text) {
  // The same dish twice is one entry with count 2: "0,2,11/0,2,11/" gives {0,2,11} twice. An empty
  // text gives no entries.
  Things named;
  std::istringstream dishes(text);
  for (std::string dish; std::getline(dishes, dish, '/');) {
    std::istringstream numbers(dish);
    std::int64_t tab = 0;
    std::int64_t subTab = 0;
    std::int64_t id = 0;
    char comma = 0;
    if (!(numbers >> tab >> comma >> subTab >> comma >> id)) refuseDamaged("foodstuff");
    ++named[{Thing::SIDE_DISH, {tab, subTab, id}}];
  }
  return named;
}

// They have grown the storage, and nothing else has.
std::int64_t drawNamedSideDishes(Exchange& exchange, std::int64_t most) {
  const Things named = namedSideDishes(exchange.fields.text("foodstuff"));
  // Both dishes and counts must agree with what the storage has gained.
  if (named != exchange.things.came(Thing::SIDE_DISH)) refuseDamaged("foodstuffStorageInfo");
  if (named.empty()) return 0;
  const SideDishes catalogue(exchange.game);
  std::int64_t best = 0;
  // Adds up pieces, not kinds, so two of the same best dish are refused as well, even among ten
  // draws.
  for (const auto& [dish, count] : named)
    best += catalogue.gradeOf(dish) == rules::BEST_SIDE_DISH ? count : 0;
  if (best > 1) refuseDamaged("foodstuff");
  return drawSideDishes(exchange, most, rules::BEST_SIDE_DISH);
}

// Only with all recipe pieces the machine has parts for the cafe.
bool hasAllPieces(const Player& player) {
  constexpr int lines = 9;
  // One line short of LEGEND_PIECES is enough for a no.
  for (int line = 1; line <= lines; ++line)
    if (player.number("coupon" + std::to_string(line)) < rules::LEGEND_PIECES) return false;
  return true;
}

std::int64_t drawParts(Exchange& exchange, const rules::LotteryOdds& odds) {
  // The field holds the kind counted from 1, so kind 3 is first + 2. The range is checked before
  // isPartOfUse is asked, which thus gets no good outside this group.
  const auto draw = [&exchange](rules::Good first, bool isThere) {
    const auto kind = static_cast<int>(exchange.fields.amount(rules::fieldOf(first)));
    const bool isKind = kind > 0 && kind <= rules::namesOf(first).kinds;
    return drawPart(exchange, first, isThere && isKind && isPartOfUse(exchange, first + (kind - 1)));
  };
  // Asked before drawRecipePiece because the operands of the sum below have no fixed order.
  const bool hasCafeParts = hasAllPieces(exchange.player);
  return drawRecipePiece(exchange) + draw(rules::BOAT_PART, odds.boatPart > 0) +
         draw(rules::DRONE_PART, odds.dronePart > 0) + draw(rules::STORE_PART, hasCafeParts) +
         draw(rules::PANTRY_PART, hasCafeParts);
}

// Each draw has brought one thing. All but gold and the side dishes below the best come once at most.
void draw(Exchange& exchange, std::int64_t draws) {
  const auto level =
      static_cast<int>(Premises(exchange.player, 0).level(rules::UPGRADE_FLOOR_ITEM, rules::LOTTERY_MACHINE));
  const rules::LotteryOdds odds = rules::lotteryOdds(level);
  const std::int64_t others = drawAmount(exchange, rules::VIRORU, rules::mostLotteryViroru(level)) +
                              drawAmount(exchange, rules::DIAMOND, odds.diamond > 0 ? 1 : 0) +
                              drawParts(exchange, odds) + drawNamedSideDishes(exchange, draws);
  // With ten draws and three other things, seven remain: the gold must be a multiple of
  // LOTTERY_GOLD, from 7 times that up to 7 times the level's most.
  const std::int64_t withGold = draws - others;
  const std::int64_t gold = exchange.fields.amount("gold");
  if (gold < withGold * rules::LOTTERY_GOLD || gold > withGold * rules::mostLotteryGold(level) ||
      gold % rules::LOTTERY_GOLD != 0)
    refuseDamaged("gold");
  exchange.player.earn("gold", gold);
  exchange.player.earn("done.gachaCnt", draws);
}

void drawOnce(Exchange& exchange) {
  // The request decides which balance pays, so the price can't stand in the table as it does for
  // ten draws.
  exchange.player.pay(exchange.fields.amount("freeGacha") > 0 ? "freeGacha" : "gacha", 1);
  draw(exchange, 1);
}

// The ten tickets are paid through "gacha=10" in ROWS.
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
    .dayValues = "freeGacha",
};

}  // namespace server
