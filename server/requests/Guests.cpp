/*
 * Handles what takeout guests on both floors, whales and treasures bring. The table at the end
 * ties opcodes to handlers; its text columns name things earned and paid, while the handlers keep
 * waiting times and counts and refuse what doesn't fit. Whales go through changeWhale(), which
 * looks up the record, changes it and writes it back. Treasures take two steps: growTreasure()
 * raises treasureCnt, and the row for a found one takes it down again.
 */
#include "Classes/rules/Restaurant.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/requests/Premises.h"
#include "server/requests/Rows.h"

namespace server {
namespace {

// --- takeout guests. Each slot waits from the moment when its last guest left.

std::string slot(const Exchange& exchange, std::int64_t slots) {
  // The request counts slots from 0, the player's values from 1: of nine slots, togoId 8 gives "9"
  // and togoId 9 is refused.
  const std::int64_t number = exchange.fields.amount("togoId");
  if (number >= slots) refuseDamaged("togoId");
  return std::to_string(number + 1);
}

// Served and declined guests both end up here; what a served one brings stands in the table.
void guestLeft(Exchange& exchange) {
  exchange.player.set("togoServedAt" + slot(exchange, 9), exchange.game.now());
}

// The second floor's slots also remember what the next guest wants.
void cafeGuestLeft(Exchange& exchange, const char* food, const char* count) {
  const std::string number = slot(exchange, 6);
  exchange.player.set("cafe.togoGuestTime" + number, exchange.game.now());
  exchange.player.set("cafe.togoGuestFood" + number, exchange.fields.amount(food));
  exchange.player.set("cafe.togoGuestCnt" + number, exchange.fields.amount(count));
}

// The next guest's wish comes as nextFoodId and nextFoodCnt here, but as foodId and foodCnt after
// a declined guest.
void cafeGuestServed(Exchange& exchange) {
  cafeGuestLeft(exchange, "nextFoodId", "nextFoodCnt");
}

void cafeGuestDeclined(Exchange& exchange) {
  cafeGuestLeft(exchange, "foodId", "foodCnt");
}

// Since a slot waits from its stored time, 0 puts the start far into the past and the wait is
// over.
void callGuest(Exchange& exchange) {
  if (exchange.fields.number("floor") == 1) {
    exchange.player.set("cafe.togoGuestTime" + slot(exchange, 6), 0);
  } else {
    exchange.player.set("togoServedAt" + slot(exchange, 9), 0);
  }
}

// --- whales

template <class Change>
void changeWhale(Exchange& exchange, Change change) {
  Records whales(exchange.player, "whaleInfo", "whaleInfo", "whale");
  pugi::xml_node whale = whales.find({{"whaleId", exchange.fields.number("whaleId")}});
  if (!whale) throw Refusal{NOT_POSSIBLE, {"고래가 없습니다.", "There is no such whale."}};
  // May throw, as whaleGift() does; then touchTime isn't set and keep() isn't reached.
  change(whale);
  setValue(whale, "touchTime", exchange.game.now());
  whales.keep(exchange.player);
}

void order(const Exchange& exchange, pugi::xml_node whale) {
  for (const char* name : {"chefId", "foodId", "foodCnt"})
    setValue(whale, name, exchange.fields.amount(name));
}

void whaleServed(Exchange& exchange) {
  changeWhale(exchange, [&](pugi::xml_node whale) {
    order(exchange, whale);
    // Raises the same counter that whaleGift() holds against maxTouchCnt; declining leaves it
    // alone.
    setValue(whale, "touchCnt", valueOf(whale, "touchCnt") + 1);
  });
}

void whaleDeclined(Exchange& exchange) {
  changeWhale(exchange, [&](pugi::xml_node whale) { order(exchange, whale); });
}

// The larger the kind, the larger its gift; each whale has a number of them.
void whaleGift(Exchange& exchange) {
  changeWhale(exchange, [&](pugi::xml_node whale) {
    const std::int64_t given = valueOf(whale, "touchCnt");
    // The id by which the record was found is also the kind, and so sets the size of the gift.
    const std::int64_t kind = valueOf(whale, "whaleId");
    if (kind == 0 || given >= valueOf(whale, "maxTouchCnt")) {
      throw Refusal{NOT_POSSIBLE, {"고래의 선물이 남아있지 않습니다.", "This whale has no gifts left."}};
    }
    setValue(whale, "touchCnt", given + 1);
    // A whale of kind 3 gives 15 diamonds or 150 cash; the request picks which.
    if (exchange.fields.number("diamond") == 1) {
      exchange.player.earn("diamond", kind * 5);
    } else {
      exchange.player.earn("cash", kind * 50);
    }
  });
}

// --- treasures on the first floor

void growTreasure(Exchange& exchange) {
  Player& player = exchange.player;
  const std::int64_t last = player.number("treasureAt");
  if (player.number("treasureCnt") >= rules::mostTreasures(player.number("level")) ||
      exchange.game.now() - last < rules::TREASURE_SECONDS) {
    throw Refusal{NOT_POSSIBLE, {"아직 보물이 없습니다.", "There is no treasure yet."}};
  }
  player.earn("treasureCnt", 1);
  // Moves on by one interval, not to now, so time left over counts for the next treasure. After
  // two and a half intervals, two calls succeed if there is room, and a third is refused with half
  // an interval gone.
  player.set("treasureAt", last + rules::TREASURE_SECONDS);
}

// The side dish in some of them is told by the storage that comes along.
void findTreasure(Exchange& exchange) {
  constexpr int eventBonus = 0;  // no event that brings more gold runs yet
  const Fields& found = exchange.fields;
  const int grade = gradeOf(exchange.game, exchange.player.number("bestScore"));
  // A treasure holds one thing at most, and exp doesn't count as one: gold with exp passes, gold
  // with a coupon makes 2 and is refused.
  int things = found.amount("coupon") > 0 ? 1 : 0;
  for (const rules::Good good : {rules::GOLD, rules::VIRORU, rules::LOTTERY_TICKET}) {
    const std::int64_t count = found.amount(rules::balanceOf(good));
    if (count > 0) ++things;
    // Asked for counts of 0 as well, so canBeTreasure() has to accept 0 for goods that aren't in
    // the treasure.
    if (!rules::canBeTreasure(good, count, grade, eventBonus)) refuseDamaged("treasure");
  }
  if (things > 1 || !rules::canBeTreasure(rules::EXP, found.amount("exp"), grade, eventBonus))
    refuseDamaged("treasure");
}

// A row with empty earns and pays leaves any change of balance to its handler, as with the whale's
// gift. The food truck's row has no handler, so its columns say everything.
constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {910, Proof::Signed, "a treasure appears", "", "", "", growTreasure},
    {911, Proof::Signed, "a treasure is found", "gold cash gacha coupon#=coupon exp done.treasureCnt=1",
     "treasureCnt=1", "foodstuffStorageInfo", findTreasure},
    {916, Proof::Reported, "takeout guest served", "gold=gold2 cash exp truckItem#=truckItem done.togoCnt=1",
     "", "", guestLeft},
    {909, Proof::Signed, "takeout guest declined", "", "", "", guestLeft},
    {913, Proof::Signed, "takeout guest called", "", "diamond", "", callGuest},
    {1916, Proof::Reported, "second floor's takeout guest served",
     "gold=gold2 exp cafe.pantryItem#=pantryItem cafe.foodStoreItem#=foodStoreItem done.togoCnt2=1", "", "",
     cafeGuestServed},
    {1909, Proof::Signed, "second floor's takeout guest declined", "", "", "", cafeGuestDeclined},
    {923, Proof::Reported, "whale served", "gold=gold2 exp cookingMasterCoupon=coupon done.whaleCnt=1", "",
     "", whaleServed},
    {924, Proof::Signed, "whale declined", "", "", "", whaleDeclined},
    {926, Proof::Signed, "whale's gift", "", "", "", whaleGift},
    {6056, Proof::Reported, "food truck sold out", "cash truckItem#=truckItem done.truckSaleCnt=1", "", ""},
};

}  // namespace

// The span points at a constant array that lasts as long as the program, so callers may keep it.
std::span<const Row> guestRows() {
  return ROWS;
}

}  // namespace server
