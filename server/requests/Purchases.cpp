/*
 * One opcode serves both halves of a purchase: with transaction_end at 1 it is paid, otherwise it
 * is begun. Beginning stores a record under a random name with the total of cards and the points,
 * and paying looks that record up by the name, stamps it and credits what it says. So nothing is
 * worked out again between the two, even if the VIP level or an event has changed meanwhile. A
 * rise in VIP level leaves a flag on the player, which tellVipLevel later turns into the popup.
 */
#include <algorithm>
#include <string>

#include "Classes/rules/GiftCards.h"
#include "server/Answer.h"
#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/Request.h"
#include "server/requests/Accounts.h"
#include "server/requests/Events.h"

// Gift cards for money. The game asks for a purchase's name before the phone's store takes over, and sends
// the store's receipt for it afterwards. Each is paid once, with what the player was shown.

namespace server {
namespace {

Records purchasesOf(const Player& player) {
  return Records(player, "purchaseInfo", "purchaseList", "purchase");
}

// So many cards are in the pack.
std::int64_t cardsIn(const Exchange& exchange, const std::string& product) {
  // A product's position in the list is its id in the data file, so the third product is looked up
  // as id 2. Reordering the list would sell other packs under the same names.
  const auto found = std::ranges::find(rules::GIFT_CARD_PRODUCTS, product);
  const pugi::xml_document& packs = dataFile(exchange.game.settings(), "info/deco/deco33_info.xml");
  const std::string id = std::to_string(found - rules::GIFT_CARD_PRODUCTS.begin());
  const pugi::xml_node pack = packs.document_element().find_child_by_attribute("giftCard", "id", id.c_str());
  if (!pack) refuseDamaged("itemCode");
  return pack.attribute("giftCard").as_llong();
}

void beginPurchase(Exchange& exchange) {
  const Fields& fields = exchange.fields;
  const std::int64_t cards = cardsIn(exchange, fields.text("itemCode"));
  // The request's flag isn't enough for doubling: the event has to have been seen as well.
  const bool isDoubled =
      fields.amount("giftcard2x") == 1 && wasSeen(exchange.game, rules::EVENT_GIFT_CARD_2X);
  const int level = rules::vipLevelOf(static_cast<int>(exchange.player.number("vipExp")));
  // The bonus is worked out from the plain pack, and doubling then takes in both: 100 cards with a
  // bonus of 10 make 220 when doubled.
  const std::int64_t all = (cards + rules::vipBonus(static_cast<int>(cards), level)) * (isDoubled ? 2 : 1);
  // Better now than after the player has paid for more.
  if (fields.amount("giftCard") != all) refuseDamaged("giftCard");

  const Records purchases = purchasesOf(exchange.player);
  const std::string name = randomText(16);
  pugi::xml_node purchase = purchases.root().append_child("purchase");
  setValue(purchase, "name", name);
  setValue(purchase, "giftCard", all);
  // Points are the pack's cards without bonus or doubling, so vipExp grows by 100 for a pack of
  // 100, however many cards are handed out.
  setValue(purchase, "point", cards);
  purchases.keep(exchange.player);
  exchange.answer.add("transaction_id", name);
}

void checkReceipt(const Exchange& exchange) {
  const std::string& key = exchange.game.settings().storeKey;
  // While no key is set, each receipt is refused, even one that has no signature either.
  if (key.empty() || exchange.request.body().child_value("signature") != key)
    throw Refusal{NOT_POSSIBLE, {"영수증이 올바르지 않습니다.", "The store's receipt isn't valid."}};
}

void payPurchase(Exchange& exchange) {
  checkReceipt(exchange);
  Player& player = exchange.player;
  const Records purchases = purchasesOf(player);
  // Only this player's own records are searched, so a name that was given to another account isn't
  // found.
  const pugi::xml_node purchase = purchases.root().find_child(
      [&](pugi::xml_node one) { return one.child_value("name") == exchange.fields.text("transaction_id"); });
  if (!purchase)
    throw Refusal{NOT_POSSIBLE, {"이 계정의 구매가 아닙니다.", "Another account has made this purchase."}};
  if (purchase.child("paidAt"))
    throw Refusal{ALREADY_PAID, {"이미 지급된 상품입니다.", "You already have what you paid for."}};
  // This stamp is what the check above finds when the same receipt comes again. It is kept before
  // anything is earned.
  setValue(purchase, "paidAt", exchange.game.now());
  purchases.keep(player);

  const std::int64_t cards = valueOf(purchase, "giftCard");
  const std::int64_t point = valueOf(purchase, "point");
  // Taken before vipExp is earned, since the comparison below needs the level from before this
  // purchase.
  const int level = rules::vipLevelOf(static_cast<int>(player.number("vipExp")));
  player.earn("giftCard", cards);
  player.earn("vipExp", point);
  player.earn("buyCnt", 1);
  if (rules::vipLevelOf(static_cast<int>(player.number("vipExp"))) > level) player.set("hasNewVipLevel", 1);
  exchange.answer.add("giftCard", cards);
  exchange.answer.add("point", point);
  const std::string count = std::to_string(cards);
  exchange.answer.add("errMsg", exchange.request.isKorean() ? "상품권 " + count + "장을 받았습니다."
                                                            : "You have received " + count + " gift card" +
                                                                  (cards == 1 ? "." : "s."));
}

void handlePurchase(Exchange& exchange) {
  exchange.fields.number("transaction_end") == 1 ? payPurchase(exchange) : beginPurchase(exchange);
}

// The first start after it advertises a new level, and only that one.
void tellVipLevel(Player& player, const Game& /*game*/) {
  // The flag has to be copied before it is cleared. At the next return it is 0, which takes the
  // popup back as well.
  player.set("vipLevelPopup", player.number("hasNewVipLevel"));
  player.set("hasNewVipLevel", 0);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {904, Proof::Signed, "buy gift cards", "", "", "", handlePurchase},
};

}  // namespace

const Feature features::purchases = {
    .rows = ROWS,
    .values = "vipExp vipLevelPopup",
    .atReturn = tellVipLevel,
};

}  // namespace server
