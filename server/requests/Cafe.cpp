/*
 * Tells the game about the cafe on the second floor, the player's own or a friend's. The first
 * look at one's own cafe furnishes it, then every feature may adjust a copy of the player before
 * the values are told and signed. The long texts follow one by one, with a single checksum over
 * all of them. A friend's cafe is only read, and nothing in it is furnished or changed.
 */
#include <array>

#include "Classes/cipher/Signature.h"
#include "Classes/rules/Cafe.h"
#include "Classes/rules/Takeout.h"
#include "server/Answer.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/Values.h"
#include "server/requests/Layouts.h"
#include "server/requests/Premises.h"
#include "server/requests/Reputation.h"

namespace server {
namespace {

// In the order in which their signature joins them.
constexpr const char* TEXTS[] = {"decoInfo",      "foodInfo",   "foodBaseInfo",   "cookingInfo",
                                 "managerInfo",   "chefInfo",   "cashierInfo",    "upgradeInfo",
                                 "foodStoreInfo", "pantryInfo", "foodStorageInfo"};

// The repaired stair leads to a furnished floor.
void furnish(Exchange& exchange) {
  Player& player = exchange.player;
  for (const auto& [name, value] : exchange.game.cafeStarter()) player.set("cafe." + name, value);
  // Floor 1 has its own number of takeout slots, counted from 1 in the names. Each starts its time
  // now, as do the treasure and the store below.
  for (int slot = 1; slot <= rules::TAKEOUT_SLOTS[1]; ++slot)
    player.set("cafe.togoGuestTime" + std::to_string(slot), exchange.game.now());
  player.set("cafe.treasureAt", exchange.game.now());
  player.set("cafe.storeSavedAt", exchange.game.now());
  for (const Thing::Kind kind : {Thing::DISH, Thing::DECORATION, Thing::CLOTHES, Thing::PERSON})
    for (const auto& [thing, count] : exchange.things.came(kind)) exchange.things.give(thing, count);
}

void tellCafe(Exchange& exchange) {
  Player& player = exchange.player;
  // The stair is an upgrade of the floor below, so its level is looked up on floor 0.
  if (Premises(player, 0).level(rules::UPGRADE_STAIR, 0) == 0) {
    throw Refusal{NOT_POSSIBLE, {"먼저 2층 계단을 수리하세요.", "The stair has to be repaired first."}};
  }
  // An empty decoInfo is the mark of a cafe that was never furnished. tellFriendsCafe goes by the
  // same mark.
  if (player.text("cafe.decoInfo").empty()) furnish(exchange);

  // This has to come before the copy is made, or the answer would carry the old reputation.
  player.set("cafe.specialPoint", reputationOf(exchange.game, player, 1));
  // What the features change for the answer stays in this copy and out of the player's record.
  Player shown = player;
  for (const Feature* feature : allFeatures())
    if (feature->atCafe != nullptr) feature->atCafe(shown, exchange.game);
  std::string values;
  // A second pass, after all the features have made their changes, so that the order of the
  // features doesn't decide which values are told up to date.
  for (const Feature* feature : allFeatures()) values += valuesOf(shown, feature->cafeValues, "cafe.");
  const std::string& session = player.text("sessionId");
  exchange.answer.addSigned("userInfo", values, session);
  std::string state;
  for (const char* name : TEXTS) {
    // These texts come from the player and not from the copy, so atCafe has no effect on them. The
    // checksum joins them exactly as they were added, and ends with the session.
    const std::string& text = player.text(std::string("cafe.") + name);
    exchange.answer.add(name, text);
    state += text;
  }
  exchange.answer.add("shopInfoCRC", cipher::getEncCrc(state, session));
}

// To a visitor, who sees what stands there and what is cooked.
void tellFriendsCafe(Exchange& exchange) {
  const Player owner = exchange.game.store().load(exchange.fields.amount("friendId"));
  if (owner.text("cafe.decoInfo").empty()) {
    throw Refusal{NOT_POSSIBLE, {"이 매장에는 2층이 없습니다.", "This restaurant has no second floor."}};
  }
  for (const char* name : {"bestScore", "skill1"})
    exchange.answer.add(name, owner.number(std::string("cafe.") + name));
  // These two go through textForFriends for floor 1, while the texts below are told as they are
  // stored.
  for (const char* name : {"decoInfo", "foodInfo"}) exchange.answer.add(name, textForFriends(owner, 1, name));
  for (const char* name :
       {"foodBaseInfo", "cookingInfo", "managerInfo", "chefInfo", "cashierInfo", "upgradeInfo"})
    exchange.answer.add(name, owner.text(std::string("cafe.") + name));
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {11091, Proof::Signed, "the cafe", "", "", "", tellCafe},
    {1093, Proof::Signed, "a friend's cafe", "", "", "", tellFriendsCafe},
};

}  // namespace

// The names stand here without the "cafe." under which the record keeps them. tellCafe passes that
// prefix along.
const Feature features::cafe = {
    .rows = ROWS,
    .cafeValues =
        "specialPoint bestScore bestScoreThisWeek storageIndex storageCnt sizeIndex "
        "friendStorage outerWallId*3 floorId*3 wallId*3 skill1 cookingSlot*6 pantryItem*3 "
        "foodStoreItem*3 boostStartTime boostEndTime togoGuestFood*6 togoGuestCnt*6 togoGuestTime*6",
};

}  // namespace server
