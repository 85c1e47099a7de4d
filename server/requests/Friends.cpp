#include "Classes/rules/Restaurant.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Shop.h"

namespace server {
namespace {

void raiseFriendLimit(Exchange& exchange) {
  const std::int64_t step = exchange.fields.amount("itemId");
  if (exchange.player.number("maxFriend") != rules::roomForFriends(step)) refuseDamaged("itemId");
  const Shop shop(exchange.game, 0, SHOP_DOOR);
  const ShopItem room = shop.item(step);
  shop.checkSale(exchange.player, room);
  exchange.player.pay(room.price);
  exchange.player.earn("exp", room.exp);
  exchange.player.set("maxFriend", rules::roomForFriends(step + 1));
}

void begin(Player& player, const Game& /*game*/) {
  player.set("maxFriend", rules::roomForFriends(0));
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {13012, Proof::Signed, "room for more friends", "", "", "", raiseFriendLimit},
};

}  // namespace

const Feature features::friends = {
    .rows = ROWS,
    .values =
        "maxFriend friendCnt helperTime helperCnt likeCnt likePress socialActCnt socialCookingSlot "
        "lastPublicNoteId lastSocialNoteId lastPrivateNoteId lastLikeId",
    .states = {{3, "socialFoodInfo"}, {6, "socialCookingInfo"}},
    .atStart = begin,
};

}  // namespace server
