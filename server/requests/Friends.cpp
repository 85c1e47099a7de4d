#include "Classes/rules/Levels.h"
#include "Classes/rules/Restaurant.h"
#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"

namespace server {
namespace {

void raiseFriendLimit(Exchange& exchange) {
  const std::int64_t step = exchange.fields.amount("itemId");
  if (exchange.player.number("maxFriend") != rules::roomForFriends(step)) refuseDamaged("itemId");
  const pugi::xml_document prices = loadPrices(exchange.game.settings(), "info/deco/deco23_info.xml");
  const pugi::xml_node entry = prices.child("root")
                                   .child("decoInfo")
                                   .find_child_by_attribute("deco", "id", std::to_string(step).c_str());
  if (!entry) refuseDamaged("itemId");
  exchange.player.pay("gold", entry.attribute("gold").as_llong());
  exchange.player.earn("exp", rules::expOfPurchase(entry.attribute("exp").as_llong()));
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
