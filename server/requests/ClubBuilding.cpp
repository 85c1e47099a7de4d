/*
 * Sells skins for the club's building and changes the one that is worn. Each owned skin has its
 * own flag in the player's values, and "frShop" holds the number of the skin in use. Buying sets
 * both, wearing only the latter.
 */
#include <iterator>
#include <string>

#include "Classes/rules/Skins.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Premises.h"

namespace server {
namespace {

// The flag's name, "frShop2Buy" for skin 2.
std::string skinOwned(std::int64_t skin) {
  return "frShop" + std::to_string(skin) + "Buy";
}

// A new skin is put on at once.
void ownClubSkin(Exchange& exchange) {
  Player& player = exchange.player;
  const std::int64_t number = exchange.fields.amount("itemId");
  // Number 0 is the look that needs no purchase, so buying starts at 1 and ends before the length
  // of CLUB_SKINS.
  if (number < 1 || number >= std::ssize(rules::CLUB_SKINS)) refuseDamaged("itemId");
  const rules::ClubSkin& skin = rules::CLUB_SKINS[number];
  if (player.number(skinOwned(number)) != 0)
    throw Refusal{REPEATED, {"이미 구매한 스킨입니다.", "You already own this skin."}};
  // The score is reckoned from missions and club wars done. It is a threshold and isn't spent; the
  // price is paid apart from it.
  const std::int64_t score = rules::clubScore(static_cast<int>(player.number("done.frMissionCnt")),
                                              static_cast<int>(player.number("done.frWarCnt")));
  if (score < skin.score || Premises(player, 0).level(rules::UPGRADE_FRANCHISE_SHOP, 0) == 0)
    throw Refusal{NOT_POSSIBLE,
                  {"프랜차이즈 미션 점수가 부족합니다.", "Your franchise mission score is too low."}};
  player.pay(skin.price);
  player.set(skinOwned(number), 1);
  player.set("frShop", number);
  player.earn("exp", skin.exp);
}

void wearClubSkin(Exchange& exchange) {
  const std::int64_t skin = exchange.fields.amount("itemId");
  // Skin 0 can be put on without a flag, which is the way back from any bought skin.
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
