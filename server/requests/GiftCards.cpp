/*
 * Spends gift cards, for the player or as a present to somebody else. The handlers do the paying
 * and earning themselves, through the player or the helpers they call, since what changes hands
 * depends on the request. For presents, friendOf() loads a second player, who has to be saved
 * separately.
 */
#include "Classes/rules/Prices.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Packs.h"
#include "server/requests/Presents.h"
#include "server/requests/Whales.h"

namespace server {
namespace {

// Coupons, a pack of diamonds or viroru, or a whale: the request names one of them.
void buyWithGiftCards(Exchange& exchange) {
  const Fields& fields = exchange.fields;
  Player& player = exchange.player;
  if (fields.amount("whaleId") > 0) {
    buyWhale(exchange, player);
  } else if (fields.amount("coupon") > 0) {
    // The coupon field just picks this branch; whatever its amount, one card buys
    // COUPONS_FOR_GIFT_CARD of them.
    player.pay("giftCard", 1);
    player.earn("cookingMasterCoupon", rules::COUPONS_FOR_GIFT_CARD);
  } else if (fields.amount("diamond") > 0) {
    buyPack(exchange, "info/deco/deco34_info.xml", rules::DIAMOND);
  } else {
    // Also reached when the request names none of the others.
    buyPack(exchange, "info/deco/deco30_info.xml", rules::VIRORU);
  }
}

// Returns a separate copy of the record, so the caller must save it. The player's own id is
// refused; otherwise two copies of one record would be in use.
Player friendOf(Exchange& exchange) {
  Player receiver = exchange.game.store().load(exchange.fields.amount("friendId"));
  const bool isThere = !receiver.values().empty() && receiver.number("deletedAt") == 0;
  if (!isThere || receiver.id() == exchange.player.id()) {
    throw Refusal{NOT_POSSIBLE, {"선물을 받을 친구가 없습니다.", "There is no such friend."}};
  }
  return receiver;
}

void giveWhale(Exchange& exchange) {
  Player receiver = friendOf(exchange);
  buyWhale(exchange, receiver);
  exchange.game.store().save(receiver);
}

void giveGiftCards(Exchange& exchange) {
  Player receiver = friendOf(exchange);
  const std::int64_t cards = exchange.fields.amount("giftCard");
  if (cards == 0) refuseDamaged("giftCard");
  // Paid before the present is made, so a refusal here gives nothing away.
  exchange.player.pay("giftCard", cards);
  present(receiver, exchange.game, {rules::GIFT_CARD, static_cast<int>(cards)}, {.from = &exchange.player});
  exchange.game.store().save(receiver);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {927, Proof::Signed, "buy with gift cards", "", "", "", buyWithGiftCards},
    {928, Proof::Signed, "give gift cards", "", "", "", giveGiftCards},
    {932, Proof::Signed, "give a whale", "", "", "", giveWhale},
};

}  // namespace

const Feature features::giftCards = {
    .rows = ROWS,
};

}  // namespace server
