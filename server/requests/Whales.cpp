#include "server/requests/Whales.h"

#include <algorithm>

#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/requests/Pets.h"
#include "server/requests/Recipes.h"
#include "server/requests/Shown.h"

namespace server {
namespace {

constexpr std::int64_t GIFTS = 30;  // that a new whale of kind 1 or 2 brings

// The baby is hungry twice a day, the others bring a gift a day.
void checkTime(const Exchange& exchange, pugi::xml_node whale) {
  const std::int64_t interval = valueOf(whale, "whaleId") == 0 ? 41'400 : 82'800;
  const std::int64_t last = valueOf(whale, "touchTime");
  if (last != 0 && exchange.game.now() - last + LATENESS < interval) {
    throw Refusal{NOT_POSSIBLE, {"고래가 아직 기다리고 있습니다.", "The whale isn't ready yet."}};
  }
}

template <class Change>
void changeWhale(Exchange& exchange, Change change) {
  Records whales(exchange.player, "whaleInfo", "whaleInfo", "whale");
  pugi::xml_node whale = whales.find({{"whaleId", exchange.fields.number("whaleId")}});
  if (!whale) throw Refusal{NOT_POSSIBLE, {"고래가 없습니다.", "There is no such whale."}};
  checkTime(exchange, whale);
  change(whale);
  setValue(whale, "touchTime", exchange.game.now());
  whales.keep(exchange.player);
}

// What the baby whale wants next: half of a cooking at least.
void order(const Exchange& exchange, pugi::xml_node whale) {
  const Fields& fields = exchange.fields;
  const Recipe recipe = recipeOf(exchange, 0, fields.amount("chefId"), fields.amount("foodId"));
  if (fields.amount("foodCnt") < std::max<std::int64_t>(recipe.portions / 2, 1)) refuseDamaged("foodCnt");
  for (const char* name : {"chefId", "foodId", "foodCnt"}) setValue(whale, name, fields.amount(name));
}

void serveWhale(Exchange& exchange) {
  changeWhale(exchange, [&](pugi::xml_node whale) {
    const Thing dish{Thing::DISH, {0, valueOf(whale, "chefId"), valueOf(whale, "foodId")}};
    exchange.player.earn("gold", sellOrder(exchange, dish, valueOf(whale, "foodCnt")));
    const std::int64_t usual = 100 + 20 * grownLevel(exchange.game, valueOf(whale, "touchCnt"));
    const std::int64_t exp = exchange.fields.amount("exp");
    if (exp != usual && exp != usual + usual / 2 && exp != 2 * usual) refuseDamaged("exp");
    exchange.player.earn("exp", exp);
    const std::int64_t coupons = exchange.fields.amount("coupon");
    if (coupons > 1) refuseDamaged("coupon");
    exchange.player.earn("cookingMasterCoupon", coupons);
    order(exchange, whale);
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
    const std::int64_t kind = valueOf(whale, "whaleId");
    if (kind == 0 || given >= valueOf(whale, "maxTouchCnt")) {
      throw Refusal{NOT_POSSIBLE, {"고래의 선물이 남아있지 않습니다.", "This whale has no gifts left."}};
    }
    setValue(whale, "touchCnt", given + 1);
    if (exchange.fields.number("diamond") == 1) {
      exchange.player.earn("diamond", kind * 5);
    } else {
      exchange.player.earn("cash", kind * 50);
    }
  });
}

void buyBabyWhale(Exchange& exchange) {
  const pugi::xml_document prices = loadPrices(exchange.game.settings(), "info/deco/deco05_info.xml");
  const pugi::xml_node entry = whaleEntry(prices, 0);
  exchange.player.pay("cash", entry.attribute("cash").as_int());
  exchange.player.earn("exp", entry.attribute("exp").as_int());

  Records whales(exchange.player, "whaleInfo", "whaleInfo", "whale");
  pugi::xml_node whale = whales.findOrAdd({{"whaleId", 0}});
  order(exchange, whale);
  whales.keep(exchange.player);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {923, Proof::Reported, "whale served", "done.whaleCnt=1", "", "", serveWhale},
    {924, Proof::Signed, "whale declined", "", "", "", whaleDeclined},
    {926, Proof::Signed, "whale's gift", "", "", "", whaleGift},
    {922, Proof::Signed, "buy a baby whale", "", "", "", buyBabyWhale},
};

}  // namespace

pugi::xml_node whaleEntry(const pugi::xml_document& prices, std::int64_t kind) {
  const pugi::xml_node entry =
      prices.child("whaleInfo").find_child_by_attribute("whale", "id", std::to_string(kind).c_str());
  if (!entry) refuseDamaged("whaleId");
  return entry;
}

void addWhale(Player& player, pugi::xml_node entry) {
  const std::int64_t kind = entry.attribute("id").as_int();
  Records whales(player, "whaleInfo", "whaleInfo", "whale");
  pugi::xml_node whale = whales.findOrAdd({{"whaleId", kind}});
  if (const std::int64_t most = valueOf(whale, "maxTouchCnt"); valueOf(whale, "touchCnt") < most) {
    setValue(whale, "maxTouchCnt", most + GIFTS);
  } else {
    setValue(whale, "touchCnt", 0);
    setValue(whale, "maxTouchCnt", GIFTS);
    setValue(whale, "touchTime", 0);
  }
  whales.keep(player);
  player.earn("cookingMasterCoupon", 15 * kind);
  player.earn("exp", entry.attribute("exp").as_int());
}

const Feature features::whales = {
    .rows = ROWS,
    .states = {{16, "whaleInfo"}},
};

}  // namespace server
