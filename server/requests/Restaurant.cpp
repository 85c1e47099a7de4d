/*
 * Describes the requests about the restaurant itself: decoration, floor size, food storage, club
 * skins, side dishes and the grade test. Each row names its opcode, its proof and the values that
 * it earns, pays and keeps. Where these strings aren't enough, the row's last column is a handler
 * that reads the request's fields, refuses what doesn't fit and sets the player's values. Handlers
 * that serve both floors get their names from onFloor.
 */
#include <algorithm>
#include <iterator>

#include "Classes/rules/Restaurant.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/requests/Rows.h"
#include "server/requests/Week.h"

namespace server {
namespace {

// Floor 1 keeps its values under the same names with "cafe." in front, as in "cafe.sizeIndex". A
// different floor number means the plain name.
std::string onFloor(const Exchange& exchange, const std::string& name) {
  return exchange.fields.number("floor") == 1 ? "cafe." + name : name;
}

// Ground, walls and background belong to the saved layout that is in use.
void keepGrounds(Exchange& exchange) {
  // The request counts layouts from 0 to 2, the stored names from 1 to 3: with index 1, "bgId" is
  // kept as "bgId2".
  const std::int64_t layout = exchange.fields.amount("storageIndex");
  if (layout > 2) refuseDamaged("storageIndex");
  for (const char* name : {"bgId", "outerWallId", "floorId", "wallId"}) {
    // A field that wasn't sent leaves its stored value alone.
    if (!exchange.fields.has(name)) continue;
    exchange.player.set(onFloor(exchange, name + std::to_string(layout + 1)), exchange.fields.amount(name));
  }
}

// The steps are numbered from the smallest restaurant, whose sides are 15 tiles together.
void keepSize(Exchange& exchange) {
  // Step 3 is stored as 18, the sum of both sides and not the step.
  exchange.player.set(onFloor(exchange, "sizeIndex"), exchange.fields.amount("index") + 15);
}

void raiseStorageSkill(Exchange& exchange) {
  const std::int64_t level = exchange.player.number("foodStorageSkill");
  // The request names the level that it starts from. Sent again after a raise from 4 to 5 it still
  // says 4 and is refused, so one request can't raise the skill twice. The price is in the row.
  if (exchange.fields.number("level") != level || level >= rules::FOOD_STORAGE_SKILLS) refuseDamaged("level");
  exchange.player.set("foodStorageSkill", level + 1);
}

// Each skin has its own flag, such as "frShop3Buy", because "frShop" holds only the one that is
// worn.
std::string skinOwned(std::int64_t skin) {
  return "frShop" + std::to_string(skin) + "Buy";
}

// A new skin is put on at once.
void ownClubSkin(Exchange& exchange) {
  constexpr std::int64_t EXPERIENCE[] = {448, 548, 632, 708, 774};
  const std::int64_t skin = exchange.fields.amount("itemId");
  // Skins are numbered from 1 and the array from 0: skin 3 earns 632. The array's size is the
  // upper limit, so a new skin needs its experience here.
  if (skin < 1 || skin > std::ssize(EXPERIENCE)) refuseDamaged("itemId");
  exchange.player.set(skinOwned(skin), 1);
  exchange.player.set("frShop", skin);
  exchange.player.earn("exp", EXPERIENCE[skin - 1]);
}

void wearClubSkin(Exchange& exchange) {
  const std::int64_t skin = exchange.fields.amount("itemId");
  // Skin 0 needs no purchase, which lets a player take a bought skin off again.
  if (skin != 0 && exchange.player.number(skinOwned(skin)) == 0) {
    throw Refusal{NOT_POSSIBLE, {"구매하지 않은 스킨입니다.", "You don't own this skin."}};
  }
  exchange.player.set("frShop", skin);
}

void keepDishDecoration(Exchange& exchange) {
  const std::string text = onFloor(exchange, "foodBaseInfo");
  Records recipes(exchange.player, text, "foodInfo", "food");
  // One record for each pair of chef and dish; saving again changes the same record.
  pugi::xml_node recipe = recipes.findOrAdd(
      {{"chefId", exchange.fields.amount("chefId")}, {"foodId", exchange.fields.amount("foodId")}});
  // A plate without side dishes comes without the element.
  recipe.remove_child("foodDecoInfo");
  // The old element goes first, since append_child would put a second one beside it. The text
  // arrives as "foodDecoInfo" but is stored under the name with the 2.
  recipe.remove_child("foodDecoInfo2");
  recipe.append_child("foodDecoInfo2").text().set(exchange.fields.text("foodDecoInfo").c_str());
  recipes.keep(exchange.player);
}

// --- the grade test

void startTest(Exchange& exchange) {
  exchange.player.set(onFloor(exchange, "testRuns"), 1);
}

void endTest(Exchange& exchange) {
  Player& player = exchange.player;
  const std::string runs = onFloor(exchange, "testRuns");
  // A score counts only after startTest. The flag is cleared below, so each start allows one end,
  // and a repeated request is refused.
  if (player.number(runs) == 0) {
    throw Refusal{NOT_POSSIBLE, {"진행 중인 테스트가 없습니다.", "There is no test running."}};
  }
  player.set(runs, 0);
  const std::int64_t score = exchange.fields.amount("score");
  // The score is compared with two records, the lasting one and the one for the current week. 80
  // after a best of 95 leaves 95 in place.
  for (const std::string& name : {std::string("bestScore"), weekScore(exchange.game.now())}) {
    const std::string best = onFloor(exchange, name);
    player.set(best, std::max(score, player.number(best)));
  }
}

// The name before "=" is the player's value, the one behind it the request's field. Without "="
// both have the same name.
constexpr const char* REPUTATION = "specialPoint cafe.specialPoint=specialPoint2";

// An empty string means that the row itself moves nothing of that sort. A handler may add to what
// the row does: for a club skin the row takes the diamonds and ownClubSkin gives the experience.
constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {1013, Proof::Reported, "save earnings", "", "", REPUTATION},
    {11011, Proof::Reported, "sales while the app was closed", "", "cashierGold1 cashierGold2", REPUTATION},
    {1012, Proof::Reported, "sales during a visit", "", "", ""},
    {11025, Proof::Counted, "save decoration", "gold=sellGold exp",
     "diamond=buyDiamond cash=buyCash gold=buyGold",
     "@decoInfo storageInfo foodInfo cafe.foodInfo=foodInfo2 specialPoint cafe.specialPoint=specialPoint2 "
     "tutorial",
     keepGrounds},
    {1205, Proof::Signed, "expand a floor", "exp", "gold cash diamond", "@decoInfo @specialPoint", keepSize},
    {1015, Proof::Counted, "sell stored decoration", "gold", "", "storageInfo"},
    {935, Proof::Signed, "food storage skill", "", "giftCard", "specialPoint", raiseStorageSkill},
    {936, Proof::Signed, "food storage skin", "", "", "foodStorageSkin=itemId"},
    {902, Proof::Session, "food storage skin from its shop", "", "", "foodStorageSkin=skinId"},
    {13013, Proof::Signed, "buy a club building skin", "", "diamond", "", ownClubSkin},
    {13014, Proof::Signed, "wear a club building skin", "", "", "", wearClubSkin},
    {4036, Proof::Signed, "save a dish decoration", "gold=sellGold", "cash=buyCash gold=buyGold",
     "foodstuffStorageInfo tutorial", keepDishDecoration},
    {4037, Proof::Signed, "upgrade side dishes", "gold=sellGold", "cash=buyCash gold=buyGold",
     "foodstuffStorageInfo", keepDishDecoration},
    {4034, Proof::Signed, "sell side dishes", "gold", "", "foodstuffStorageInfo"},
    {4033, Proof::Signed, "combine side dishes", "", "", "foodstuffStorageInfo"},
    {1025, Proof::Signed, "start a grade test", "", "", "", startTest},
    {1074, Proof::Signed, "end a grade test", "", "", "", endTest},
};

}  // namespace

// The table is a constant, so the span and pointers into it stay valid as long as the program
// runs.
std::span<const Row> restaurantRows() {
  return ROWS;
}

}  // namespace server
