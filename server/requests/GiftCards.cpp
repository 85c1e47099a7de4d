#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Whales.h"

namespace server {
namespace {

void buyWhaleWithGiftCards(Exchange& exchange) {
  const std::int64_t kind = exchange.fields.amount("whaleId");
  if (kind == 0) return;
  const pugi::xml_document prices = loadPrices(exchange.game.settings(), "info/deco/deco05_info.xml");
  addWhale(exchange.player, whaleEntry(prices, kind));
}

Player friendOf(Exchange& exchange) {
  Player receiver = exchange.game.store().load(exchange.fields.amount("friendId"));
  const bool isThere = !receiver.values().empty() && receiver.number("deletedAt") == 0;
  if (!isThere || receiver.id() == exchange.player.id()) {
    throw Refusal{NOT_POSSIBLE, {"선물을 받을 친구가 없습니다.", "There is no such friend."}};
  }
  return receiver;
}

void giveWhale(Exchange& exchange) {
  const pugi::xml_document prices = loadPrices(exchange.game.settings(), "info/deco/deco05_info.xml");
  const pugi::xml_node entry = whaleEntry(prices, exchange.fields.amount("whaleId"));
  exchange.player.pay("giftCard", entry.attribute("gift_card").as_int());
  Player receiver = friendOf(exchange);
  addWhale(receiver, entry);
  exchange.game.store().save(receiver);
}

void giveGiftCards(Exchange& exchange) {
  Player receiver = friendOf(exchange);
  receiver.earn("giftCard", exchange.fields.amount("giftCard"));
  exchange.game.store().save(receiver);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {927, Proof::Signed, "buy with gift cards", "cash diamond cookingMasterCoupon=coupon", "giftCard", "",
     buyWhaleWithGiftCards},
    {928, Proof::Signed, "give gift cards", "", "giftCard", "", giveGiftCards},
    {932, Proof::Signed, "give a whale", "", "", "", giveWhale},
};

}  // namespace

const Feature features::giftCards = {
    .rows = ROWS,
    .values = "giftCard",
};

}  // namespace server
