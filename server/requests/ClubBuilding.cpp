#include <iterator>
#include <string>

#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"

namespace server {
namespace {

std::string skinOwned(std::int64_t skin) {
  return "frShop" + std::to_string(skin) + "Buy";
}

// A new skin is put on at once.
void ownClubSkin(Exchange& exchange) {
  constexpr std::int64_t EXPERIENCE[] = {448, 548, 632, 708, 774};
  const std::int64_t skin = exchange.fields.amount("itemId");
  if (skin < 1 || skin > std::ssize(EXPERIENCE)) refuseDamaged("itemId");
  if (exchange.player.number(skinOwned(skin)) != 0)
    throw Refusal{REPEATED, {"이미 구매한 스킨입니다.", "You already own this skin."}};
  exchange.player.pay("diamond", 100 * skin);
  exchange.player.set(skinOwned(skin), 1);
  exchange.player.set("frShop", skin);
  exchange.player.earn("exp", EXPERIENCE[skin - 1]);
}

void wearClubSkin(Exchange& exchange) {
  const std::int64_t skin = exchange.fields.amount("itemId");
  if (skin != 0 && exchange.player.number(skinOwned(skin)) == 0) {
    throw Refusal{NOT_POSSIBLE, {"구매하지 않은 스킨입니다.", "You don't own this skin."}};
  }
  exchange.player.set("frShop", skin);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {13013, Proof::Signed, "buy a club building skin", "", "", "", ownClubSkin},
    {13014, Proof::Signed, "wear a club building skin", "", "", "", wearClubSkin},
};

}  // namespace

const Feature features::clubBuilding = {
    .rows = ROWS,
    .values = "frShop frShop1Buy frShop2Buy frShop3Buy frShop4Buy frShop5Buy warMemberCnt",
};

}  // namespace server
