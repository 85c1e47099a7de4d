/*
 * Lists the missions and pays each of them once. Nothing records progress: isDone judges the
 * player and the ground floor as they are when the reward is claimed, so something sold before
 * then no longer counts. claimMission goes from the cheap questions to the costly one: whether the
 * mission exists, is unpaid, fits the level and is done. Only then does it set the mark that
 * listMissions reports.
 */
#include <algorithm>
#include <iterator>
#include <optional>

#include "Classes/rules/FoodRoom.h"
#include "Classes/rules/Goals.h"
#include "Classes/rules/Machines.h"
#include "server/Answer.h"
#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Accounts.h"
#include "server/requests/Premises.h"
#include "server/requests/Shop.h"

namespace server {
namespace {

const pugi::xml_document& loadMissions(const Exchange& exchange) {
  return dataFile(exchange.game.settings(), "info/quest/mission.xml");
}

// Goes by the mission's "no" and not by its place, so the marks stay right when the file's order
// changes.
std::string claimed(pugi::xml_node mission) {
  return std::string("mission.") + mission.attribute("no").value();
}

// One of these things is placed, and a good one, with what its grade gives.
template <class IsGood>
bool hasItem(const Exchange& exchange, const Premises& floor, const char* name, ShopKind kind,
             IsGood isGood) {
  // The item's reputation and capacity come from the shop's entry for its id and grade. A placed
  // item without such an entry doesn't count.
  const Shop shop(exchange.game, 0, kind);
  return std::ranges::any_of(floor.items(name), [&](pugi::xml_node placed) {
    const std::int64_t grade = placed.attribute("g").as_llong();
    const std::optional<ShopItem> item = shop.find(placed.attribute("i").as_llong(), grade);
    return item && isGood(*item, static_cast<int>(grade));
  });
}

bool hasGoodFoodTable(const Exchange& exchange, const Premises& floor) {
  return hasItem(exchange, floor, "ft", SHOP_FOOD_TABLE, [](const ShopItem& table, int grade) {
    // The grade matters besides the capacity, so a table that is too small at one grade may do at
    // a higher one.
    return rules::roomOnTable(grade, table.capacity) >= rules::ROOM_ON_GOOD_FOOD_TABLE;
  });
}

bool hasGoodSeat(const Exchange& exchange, const Premises& floor) {
  const auto isGood = [](const ShopItem& item, int) {
    return item.reputation >= rules::REPUTATION_OF_GOOD_SEAT;
  };
  // Needs a good table and a good chair, but they needn't stand together.
  return hasItem(exchange, floor, "ta", SHOP_TABLE, isGood) &&
         hasItem(exchange, floor, "ch", SHOP_CHAIR, isGood);
}

bool isDone(const Exchange& exchange, pugi::xml_node mission) {
  const Player& player = exchange.player;
  const Premises floor(player, 0);
  const std::int64_t count = mission.attribute("cnt").as_int();
  // A mission without a type becomes -1 and ends in the default, instead of passing for type 0.
  switch (mission.attribute("type").as_int(-1)) {
    case rules::MISSION_GREETING:
      return !player.text("greeting").empty();
    case rules::MISSION_PHOTO:
      return player.number("photo") != 0;
    case rules::MISSION_LINKED_ACCOUNT:
      // One linked id of any kind is enough.
      return std::any_of(std::begin(SIGN_IN_IDS), std::end(SIGN_IN_IDS),
                         [&](const char* kind) { return !player.text(kind).empty(); });
    case rules::MISSION_GRADE_TEST:
      // The beginners' score itself isn't enough; it has to be beaten.
      return player.number("bestScore") > rules::BEGINNERS_SCORE;
    case rules::MISSION_TRAINED_CHEF:
      return floor.highestLevel(rules::UPGRADE_CHEF) > 0;
    case rules::MISSION_TRAINED_SERVER:
      return floor.highestLevel(rules::UPGRADE_SERVER) > 0;
    case rules::MISSION_TRAINED_CASHIER:
      return floor.highestLevel(rules::UPGRADE_CASHIER) > 0;
    case rules::MISSION_GOOD_FOOD_TABLE:
      return hasGoodFoodTable(exchange, floor);
    case rules::MISSION_FOOD_STORAGE:
      return floor.level(rules::UPGRADE_FLOOR_ITEM, rules::FOOD_STORAGE) > 0;
    case rules::MISSION_GOOD_SEAT:
      return hasGoodSeat(exchange, floor);
    case rules::MISSION_SIZE:
      // Both directions count: 12 by 8 doesn't fulfil a mission for 10 by 10.
      return floor.columns() >= mission.attribute("h").as_int() &&
             floor.rows() >= mission.attribute("v").as_int();
    case rules::MISSION_CHEFS:
      // Chefs are counted by their ovens.
      return floor.count("ov") >= count;
    case rules::MISSION_SERVERS:
      return floor.servers() >= count;
    case rules::MISSION_CASHIERS:
      return floor.count("ca") >= count;
    case rules::MISSION_PET: {
      const auto houses = floor.items("ph");
      // Here "cnt" isn't a number of things but the id of the pet house that must be placed.
      return std::any_of(houses.begin(), houses.end(),
                         [&](pugi::xml_node house) { return house.attribute("i").as_int() == count; });
    }
    case rules::MISSION_SOCIAL_LEVEL:
      return true;  // its level is the social one
    default:
      // A type that isn't known here can't be claimed.
      return false;
  }
}

bool hasLevel(const Player& player, pugi::xml_node mission) {
  // A social mission is measured by the social level. For that type this is the whole test, as
  // isDone then says yes to everything.
  const char* level =
      mission.attribute("type").as_int() == rules::MISSION_SOCIAL_LEVEL ? "socialLevel" : "level";
  return player.number(level) >= mission.attribute("level").as_int();
}

// The game knows a mission by its place in the file.
void listMissions(Exchange& exchange) {
  const pugi::xml_document& missions = loadMissions(exchange);
  std::string values;
  int place = 0;
  for (const pugi::xml_node mission : missions.child("missionList").children("mission")) {
    // The name carries the place from 0, the value comes from the mark under "no": the third
    // mission is mission_2 even if its number is 17. Leaving one out would shift all that follow.
    values += element("mission_" + std::to_string(place++),
                      std::to_string(exchange.player.number(claimed(mission))));
  }
  exchange.answer.addSigned("missionInfo", values, exchange.player.text("sessionId"));
}

void claimMission(Exchange& exchange) {
  Player& player = exchange.player;
  const pugi::xml_document& missions = loadMissions(exchange);
  const pugi::xml_node mission =
      missions.child("missionList")
          .find_child_by_attribute("no", std::to_string(exchange.fields.amount("no")).c_str());
  // Numbers that the file doesn't have end here, before the empty node is used for a mark.
  if (!mission) refuseDamaged("no");
  if (player.number(claimed(mission)) != 0) {
    throw Refusal{REPEATED, {"이미 보상을 받은 미션입니다.", "This mission has already been paid."}};
  }
  if (!hasLevel(player, mission) || !isDone(exchange, mission)) {
    throw Refusal{NOT_POSSIBLE, {"아직 완료하지 못한 미션입니다.", "This mission isn't done yet."}};
  }
  // From here on the mission counts as paid, and a repeated claim is refused above.
  player.set(claimed(mission), 1);
  player.earn("cash", mission.attribute("cash").as_llong());
  player.earn("gold", mission.attribute("gold").as_llong());
  const bool isSocial = mission.attribute("type").as_int() == rules::MISSION_SOCIAL_LEVEL;
  // The experience goes to the level that the mission is about.
  player.earn(isSocial ? "socialExp" : "exp", mission.attribute("exp").as_llong());
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {1054, Proof::Session, "missions", "", "", "", listMissions},
    {1053, Proof::Signed, "claim a mission", "", "", "", claimMission},
};

}  // namespace

const Feature features::missions = {
    .rows = ROWS,
};

}  // namespace server
