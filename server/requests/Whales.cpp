/*
 * Keeps a player's whales as records in the text whaleInfo, found by whaleId, and pays out what
 * they bring. The baby holds an order for a dish, and its touchCnt counts meals. For its parents
 * touchCnt counts the gifts given, up to maxTouchCnt. Meals, refusals of a meal and gifts go
 * through visitWhale, which checks the wait since touchTime and begins the next one; it builds on
 * changeWhale, which finds the record and writes it back.
 */
#include "server/requests/Whales.h"

#include <algorithm>
#include <string>

#include "Classes/rules/Pets.h"
#include "Classes/rules/Whales.h"
#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/requests/Clubs.h"
#include "server/requests/People.h"
#include "server/requests/Pets.h"
#include "server/requests/Premises.h"
#include "server/requests/Recipes.h"
#include "server/requests/Shown.h"

namespace server {
namespace {

constexpr const char* KINDS = "info/deco/deco05_info.xml";

Records recordsOf(const Player& player) {
  return {player, "whaleInfo", "whaleInfo", "whale"};
}

// The price and more of a kind of whale; refuses when there is none.
pugi::xml_node entryOf(const pugi::xml_document& kinds, std::int64_t kind) {
  // The id is compared as text, hence to_string. The node is a handle into the document, which
  // must outlive it. Without a match pugixml gives an empty node, which tests false.
  const pugi::xml_node entry =
      kinds.child("whaleInfo").find_child_by_attribute("whale", "id", std::to_string(kind).c_str());
  if (!entry) refuseDamaged("whaleId");
  return entry;
}

// The one that the request names.
template <class Change>
void changeWhale(Exchange& exchange, Change change) {
  // Changes to these records reach the player with keep. A refusal thrown by change skips it, so a
  // half-changed whale isn't written back.
  Records whales = recordsOf(exchange.player);
  pugi::xml_node whale = whales.find({{"whaleId", exchange.fields.number("whaleId")}});
  if (!whale) throw Refusal{NOT_POSSIBLE, {"고래가 없습니다.", "There is no such whale."}};
  change(whale);
  whales.keep(exchange.player);
}

// Until its next meal or gift.
std::int64_t secondsLeft(const Exchange& exchange, pugi::xml_node whale) {
  // Negative once the whale has been ready for a while: with touchTime 1000 and a wait of 600 it
  // is 100 at 1500, and -400 at 2000.
  const std::int64_t last = valueOf(whale, "touchTime");
  return last + rules::waitOfWhale(static_cast<int>(valueOf(whale, "whaleId"))) - exchange.game.now();
}

// It has what it waited for, or is sent away, and waits anew.
template <class Change>
void visitWhale(Exchange& exchange, Change change) {
  changeWhale(exchange, [&](pugi::xml_node whale) {
    // Taken before touchTime is replaced, as beginWaiting needs to know how early or late this
    // visit came. A visit that is up to LATENESS seconds early still passes.
    const std::int64_t wait = secondsLeft(exchange, whale);
    if (wait > LATENESS)
      throw Refusal{NOT_POSSIBLE, {"고래가 아직 준비되지 않았습니다.", "The whale isn't ready yet."}};
    change(whale);
    setValue(whale, "touchTime", beginWaiting(exchange.game.now(), wait));
  });
}

// --- the baby

// What it wants next: half of a cooking at least, of something that the restaurant can cook.
void order(const Exchange& exchange, pugi::xml_node whale) {
  const Fields& fields = exchange.fields;
  const std::int64_t chef = fields.amount("chefId");
  const std::int64_t food = fields.amount("foodId");
  checkRecipe(exchange, 0, chef, chef, food);
  const Recipe recipe = recipeOf(exchange, 0, chef, food);
  // Halves are rounded down: 7 portions ask for at least 3. A recipe of 1 portion asks for 1, not
  // 0.
  if (fields.amount("foodCnt") < std::max<std::int64_t>(recipe.portions / 2, 1)) refuseDamaged("foodCnt");
  for (const char* name : {"chefId", "foodId", "foodCnt"}) setValue(whale, name, fields.amount(name));
}

void serveWhale(Exchange& exchange) {
  visitWhale(exchange, [&](pugi::xml_node whale) {
    Player& player = exchange.player;
    // The dish and its count must be read and sold before the call of order below, which
    // overwrites the same three values with the next wish.
    const Thing dish{Thing::DISH, {0, valueOf(whale, "chefId"), valueOf(whale, "foodId")}};
    player.earn("gold", sellOrder(exchange, dish, valueOf(whale, "foodCnt")));
    // The count before this meal decides the level for the exp and goes to earnGrowth. It is
    // raised at the very end.
    const std::int64_t meals = valueOf(whale, "touchCnt");
    const std::int64_t usual = rules::expOfWhale(grownLevel(exchange.game, meals));
    const std::int64_t exp = exchange.fields.amount("exp");
    // The request names the exp, and three amounts pass: the usual, half as much again, and
    // double. With a usual of 15 these are 15, 22 and 30.
    if (exp != usual && exp != usual + usual / 2 && exp != 2 * usual) refuseDamaged("exp");
    player.earn("exp", exp);
    const std::int64_t coupons = exchange.fields.amount("coupon");
    if (coupons > 1) refuseDamaged("coupon");
    player.earn("cookingMasterCoupon", coupons);
    order(exchange, whale);
    earnGrowth(exchange, meals);
    setValue(whale, "touchCnt", meals + 1);
  });
}

// Sells nothing and leaves touchCnt alone, but the wait begins anew just as after a meal, with the
// new order in place of the old.
void whaleDeclined(Exchange& exchange) {
  visitWhale(exchange, [&](pugi::xml_node whale) { order(exchange, whale); });
}

void hurryWhale(Exchange& exchange) {
  // Not through visitWhale, which would refuse a whale that isn't ready.
  changeWhale(exchange, [&](pugi::xml_node whale) {
    if (valueOf(whale, "whaleId") != rules::BABY_WHALE) refuseDamaged("whaleId");
    payNotToWait(exchange, secondsLeft(exchange, whale), rules::priceOfPetFood);
    // Set back by one whole wait, so that secondsLeft is 0 now and the meal can be served. The
    // order stays as it was.
    setValue(whale, "touchTime", exchange.game.now() - rules::waitOfWhale(rules::BABY_WHALE));
  });
}

void renameWhale(Exchange& exchange) {
  checkAnimalName("whaleName", exchange.fields.text("whaleName"));
  changeWhale(exchange,
              [&](pugi::xml_node whale) { setValue(whale, "whaleName", exchange.fields.text("whaleName")); });
}

void buyBabyWhale(Exchange& exchange) {
  Player& player = exchange.player;
  Records whales = recordsOf(player);
  if (whales.find({{"whaleId", rules::BABY_WHALE}}))
    throw Refusal{NOT_POSSIBLE, {"아기 고래가 이미 있습니다.", "The baby whale is already here."}};
  if (!hasTier(exchange.game, player, rules::TIER_FOR_BABY_WHALE))
    throw Refusal{NOT_POSSIBLE,
                  {"크리스탈 등급이 필요합니다.", "The baby whale asks for the crystal grade."}};
  const pugi::xml_document& kinds = dataFile(exchange.game.settings(), KINDS);
  const pugi::xml_node entry = entryOf(kinds, rules::BABY_WHALE);
  player.pay("cash", entry.attribute("cash").as_int());
  player.earn("exp", entry.attribute("exp").as_int());
  // The baby arrives with its first order, so this request must carry chefId, foodId and foodCnt
  // as well. If order refuses them, keep isn't reached.
  order(exchange, whales.findOrAdd({{"whaleId", rules::BABY_WHALE}}));
  whales.keep(player);
}

// --- its parents

void whaleGift(Exchange& exchange) {
  visitWhale(exchange, [&](pugi::xml_node whale) {
    const std::int64_t given = valueOf(whale, "touchCnt");
    const int kind = static_cast<int>(valueOf(whale, "whaleId"));
    // The baby has to be kept out, since its touchCnt counts meals. With 9 of 10 gifts given the
    // last is still handed out; at 10 of 10 it is refused.
    if (kind == rules::BABY_WHALE || given >= valueOf(whale, "maxTouchCnt")) {
      throw Refusal{NOT_POSSIBLE, {"고래의 선물이 남아있지 않습니다.", "This whale has no gifts left."}};
    }
    setValue(whale, "touchCnt", given + 1);
    exchange.player.earn(rules::giftOfWhale(kind, exchange.fields.number("diamond") == 1));
  });
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {923, Proof::Reported, "whale served", "done.whaleCnt=1", "", "", serveWhale},
    {924, Proof::Signed, "whale declined", "", "", "", whaleDeclined},
    {1081, Proof::Signed, "the whale's next meal at once", "", "", "", hurryWhale},
    {1080, Proof::Signed, "name a whale", "", "", "", renameWhale},
    {926, Proof::Signed, "whale's gift", "", "", "", whaleGift},
    {922, Proof::Signed, "buy a baby whale", "", "", "", buyBabyWhale},
};

}  // namespace

// The buyer's club celebrates.
void shareWhale(Exchange& exchange, int kind) {
  std::optional<Club> club = clubOf(exchange.game, exchange.player.id());
  // The club has to list the buyer, too. Without a club, or a place in it, the purchase goes
  // through quietly.
  if (!club || club->find(exchange.player.id()) == nullptr) return;
  ClubHouse house(exchange.game, *club);
  // Whatever isn't the daddy is told as the mommy, so the baby must not come here; buyWhale
  // refuses it beforehand.
  house.tell(kind == rules::DADDY_WHALE ? ClubEvent::DADDY_WHALE : ClubEvent::MOMMY_WHALE,
             exchange.player.id(), exchange.game.now());
  house.present(rules::diamondsForClub(kind),
                {"프랜차이즈 회원이 고래를 데려왔어요!", "A member of your franchise has bought a whale!"});
}

// The player who asks pays, and the receiver, who may be someone else, gets the whale. The kind is
// looked up before the payment, so an unknown one is refused before gift cards are taken.
void buyWhale(Exchange& exchange, Player& receiver) {
  const std::int64_t kind = exchange.fields.amount("whaleId");
  if (kind == rules::BABY_WHALE) refuseDamaged("whaleId");
  const pugi::xml_document& kinds = dataFile(exchange.game.settings(), KINDS);
  const pugi::xml_node entry = entryOf(kinds, kind);
  exchange.player.pay("giftCard", entry.attribute("gift_card").as_int());
  addWhale(exchange.game, receiver, kind);
  shareWhale(exchange, static_cast<int>(kind));
}

// Takes no payment and tells no club; buyWhale does both around it. The coupons and the exp go to
// the receiver.
void addWhale(const Game& game, Player& receiver, std::int64_t kind) {
  const pugi::xml_document& kinds = dataFile(game.settings(), KINDS);
  const pugi::xml_node entry = entryOf(kinds, kind);
  Records whales = recordsOf(receiver);
  pugi::xml_node whale = whales.findOrAdd({{"whaleId", kind}});
  // Gifts still to come aren't lost: with 3 of 10 given, the limit rises by GIFTS_OF_WHALE, while
  // the count and the current wait stay. When none are left, the counts start over.
  if (const std::int64_t most = valueOf(whale, "maxTouchCnt"); valueOf(whale, "touchCnt") < most) {
    setValue(whale, "maxTouchCnt", most + rules::GIFTS_OF_WHALE);
  } else {
    setValue(whale, "touchCnt", 0);
    setValue(whale, "maxTouchCnt", rules::GIFTS_OF_WHALE);
    // A time long past, so the first gift is ready at once.
    setValue(whale, "touchTime", 0);
  }
  whales.keep(receiver);
  receiver.earn("cookingMasterCoupon", rules::couponsWithWhale(static_cast<int>(kind)));
  receiver.earn("exp", entry.attribute("exp").as_int());
}

bool hasBabyWhale(const Player& player) {
  const Records whales = recordsOf(player);
  return static_cast<bool>(whales.find({{"whaleId", rules::BABY_WHALE}}));
}

// Worked out from the baby's count of meals whenever it is asked for, so there is no stored number
// to keep in step.
int reputationOfWhales(const Game& game, const Player& player) {
  const Records whales = recordsOf(player);
  const pugi::xml_node baby = whales.find({{"whaleId", rules::BABY_WHALE}});
  return baby ? reputationAfter(game, valueOf(baby, "touchCnt")) : 0;
}

const Feature features::whales = {
    .rows = ROWS,
    .states = {{16, "whaleInfo"}},
};

}  // namespace server
