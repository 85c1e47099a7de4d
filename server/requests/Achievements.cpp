/*
 * Works out how far each achievement has come and pays for its stars. A count is either a "done."
 * value, to which the rows of other features add, or comes from a function that reads it off the
 * player's restaurant. The list shows the counts and the stars claimed so far, while a claim works
 * out the count anew and compares it with the data file, so it doesn't rest on what the game says.
 * Reputation can fall, so its best value is kept in the record.
 */
#include <algorithm>
#include <array>
#include <iterator>

#include "Classes/rules/Goals.h"
#include "Classes/rules/Recipes.h"
#include "Classes/rules/Restaurant.h"
#include "server/Answer.h"
#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/requests/Floor.h"
#include "server/requests/Premises.h"
#include "server/requests/Recipes.h"
#include "server/requests/Reputation.h"

namespace server {
namespace {

// --- what is seen in the restaurant instead of being counted

std::int64_t size(const Game& /*game*/, const Player& player) {
  return player.number("sizeIndex");
}

std::int64_t cafeSize(const Game& /*game*/, const Player& player) {
  // A cafe whose record has a lower number counts as the smallest one.
  return std::max<std::int64_t>(rules::SMALLEST_CAFE, player.number("cafe.sizeIndex"));
}

std::int64_t grade(const Game& game, const Player& player) {
  return gradeOf(game, player.number("bestScore"));
}

std::int64_t cafeGrade(const Game& game, const Player& player) {
  return gradeOf(game, player.number("cafe.bestScore"));
}

// Adds up `recipeOn1` to `recipeOn5` of each set: one with 1, 1, 0, 0, 0 adds 2.
std::int64_t seasonalRecipes(const Game& /*game*/, const Player& player) {
  const Records sets(player, "eventFoodList", "eventFoodList", "eventFood");
  std::int64_t open = 0;
  for (const pugi::xml_node set : sets.all())
    for (int recipe = 1; recipe <= 5; ++recipe)
      open += valueOf(set, ("recipeOn" + std::to_string(recipe)).c_str());
  return open;
}

std::int64_t recipes(const Game& game, const Player& player) {
  const Premises premises(player, 0);
  const auto ovens = premises.items("ov");
  // Three kinds are added: seasonal recipes, those learned on floor 0, and one for each oven whose
  // coupons reach LEGEND_PIECES. Ovens count from 0 and coupons from 1, so the oven with `i` 2
  // looks at `coupon3`. Coupons without an oven don't count.
  return seasonalRecipes(game, player) + learnedRecipes(player, 0) +
         std::count_if(ovens.begin(), ovens.end(), [&](pugi::xml_node oven) {
           return player.number("coupon" + std::to_string(oven.attribute("i").as_int() + 1)) >=
                  rules::LEGEND_PIECES;
         });
}

std::int64_t cafeRecipes(const Game& /*game*/, const Player& player) {
  return learnedRecipes(player, 1);
}

int starsOf(pugi::xml_node recipe) {
  return rules::starsOf(valueOf(recipe, "cookingCnt"));
}

// `text` names the player's value that holds the recipe list, which is how the restaurant and the
// cafe share this.
std::int64_t mastered(const Player& player, const char* text) {
  const Records recipeList(player, text, "foodInfo", "food");
  const auto all = recipeList.all();
  return std::count_if(all.begin(), all.end(),
                       [](pugi::xml_node recipe) { return rules::isMastered(starsOf(recipe)); });
}

std::int64_t masteredRecipes(const Game& /*game*/, const Player& player) {
  return mastered(player, "foodBaseInfo");
}

std::int64_t masteredCafeRecipes(const Game& /*game*/, const Player& player) {
  return mastered(player, "cafe.foodBaseInfo");
}

// Adds up the stars of each chef's learned recipes, then counts the chefs whose sum is exactly
// STARS_FOR_MASTER_RECIPE. A sum above it wouldn't count, so whatever else is let into the sum
// changes the result.
std::int64_t masterRecipes(const Game& /*game*/, const Player& player) {
  std::array<int, 9> stars{};  // by chef
  const Records recipeList(player, "foodBaseInfo", "foodInfo", "food");
  for (const pugi::xml_node recipe : recipeList.all()) {
    const std::int64_t chef = valueOf(recipe, "chefId");
    // Stars are kept for the chefs 0 to 8; any other number would write outside the array.
    if (chef >= 0 && chef < std::ssize(stars) && rules::isLearned(valueOf(recipe, "foodId")))
      stars[chef] += starsOf(recipe);
  }
  return std::ranges::count(stars, rules::STARS_FOR_MASTER_RECIPE);
}

std::int64_t likes(const Game& /*game*/, const Player& player) {
  return player.number("likeCnt");
}

std::int64_t pantryLevel(const Game& /*game*/, const Player& player) {
  return Premises(player, 1).highestLevel(rules::UPGRADE_PANTRY) + 1;
}

// The record counts levels from 0 and the achievement from 1: a stored 2 is level 3.
std::int64_t foodBankLevel(const Game& /*game*/, const Player& player) {
  return player.number("foodBankLevel") + 1;
}

// The higher of the kept value and the present one. It only reads; keepReputation is what writes
// the result to the record.
std::int64_t bestReputation(const Game& game, const Player& player, int floor) {
  return std::max(player.number(onFloor(floor, "bestSpecialPoint")), reputationOf(game, player, floor));
}

std::int64_t reputation(const Game& game, const Player& player) {
  return bestReputation(game, player, 0);
}

std::int64_t cafeReputation(const Game& game, const Player& player) {
  return bestReputation(game, player, 1);
}

// --- the achievements

struct Achievement {
  // The same number as `no` in achievement.xml and in a claim.
  int no = 0;
  // Where this is empty, the list leaves the count out, and `seen` has to be there, since no
  // "done." value could be read.
  const char* counter = "";  // in the answer; what other rows earn as "done." and this name
  // The name in the answer. With "claimed." before it, it is also the player's value for the stars
  // taken, so a new name here would lose them.
  const char* star = "";
  // Takes precedence over the "done." value when it is set.
  std::int64_t (*seen)(const Game& game, const Player& player) = nullptr;
};

// `no` isn't the position in this table: 19 is left out, so 20 stands at index 19. Reputation has
// both a counter and a function: its count is sent, but worked out instead of added up.
constexpr Achievement ACHIEVEMENTS[] = {
    // no, counter, star, seen
    {0, "cookingCnt", "cookingStar"},
    {1, "treasureCnt", "treasureStar"},
    {2, "togoCnt", "togoStar"},
    {3, "", "expansionStar", size},
    {4, "", "gradeStar", grade},
    {5, "gachaCnt", "gachaStar"},
    {6, "", "foodStar", recipes},
    {7, "bikeOrderCnt", "bikeOrderStar"},
    {8, "boatOrderCnt", "boatOrderStar"},
    {9, "friendTipCnt", "friendTipStar"},
    {10, "", "likeStar", likes},
    {11, "questCnt", "questStar"},
    {12, "", "cookingMasterStar", masteredRecipes},
    {13, "socialCookingCnt", "socialCookingStar"},
    {14, "petCnt", "petStar"},
    {15, "spCnt", "spStar", reputation},
    {16, "truckCookingCnt", "truckCookingStar"},
    {17, "frMissionCnt", "frMissionStar"},
    {18, "droneOrderCnt", "droneOrderStar"},
    {20, "cookingCnt2", "cookingStar2"},
    {21, "treasureCnt2", "treasureStar2"},
    {22, "", "expansionStar2", cafeSize},
    {23, "", "gradeStar2", cafeGrade},
    {24, "", "foodStar2", cafeRecipes},
    {25, "", "cookingMasterStar2", masteredCafeRecipes},
    {26, "spCnt2", "spStar2", cafeReputation},
    {27, "togoCnt2", "togoStar2"},
    {28, "cafeQuest2Cnt", "cafeQuest2Star"},
    {29, "", "eventRecipeStar", seasonalRecipes},
    {30, "", "pantryStar", pantryLevel},
    {31, "", "foodBankStar", foodBankLevel},
    {32, "frWarCnt", "frWarStar"},
    {33, "", "masterRecipeStar", masterRecipes},
    {34, "challengeCnt", "challengeStar"},
};

std::int64_t countOf(const Achievement& one, const Game& game, const Player& player) {
  return one.seen != nullptr ? one.seen(game, player) : player.number(std::string("done.") + one.counter);
}

std::string claimedOf(const Achievement& one) {
  return std::string("claimed.") + one.star;
}

// It stays, also when decorations are sold.
void keepReputation(Exchange& exchange, int floor) {
  exchange.player.set(onFloor(floor, "bestSpecialPoint"),
                      bestReputation(exchange.game, exchange.player, floor));
}

// The player's, or a friend's who is visited.
void listAchievements(Exchange& exchange) {
  const bool isVisit = exchange.fields.has("friendId");
  if (!isVisit)
    for (const int floor : {0, 1}) keepReputation(exchange, floor);  // the game goes on from there
  // A visit reads the friend's record without changing it, so their best reputation is worked out
  // for the answer and not stored.
  const Player& owner =
      isVisit ? exchange.game.store().load(exchange.fields.amount("friendId")) : exchange.player;
  std::string values;
  for (const Achievement& one : ACHIEVEMENTS) {
    if (*one.counter != '\0')
      values += element(one.counter, std::to_string(countOf(one, exchange.game, owner)));
    values += element(one.star, std::to_string(owner.number(claimedOf(one))));
  }
  // Signed with the session of the player who asks, also when the values are a friend's.
  exchange.answer.addSigned("achievementInfo", values, exchange.player.text("sessionId"));
}

void claimStar(Exchange& exchange) {
  const std::int64_t no = exchange.fields.amount("no");
  const auto* one = std::find_if(std::begin(ACHIEVEMENTS), std::end(ACHIEVEMENTS),
                                 [&](const Achievement& achievement) { return achievement.no == no; });
  const pugi::xml_document& file = dataFile(exchange.game.settings(), "info/quest/achievement.xml");
  const pugi::xml_node entry =
      file.child("achievementList").find_child_by_attribute("no", std::to_string(no).c_str());
  // This has to come before the first use of `one`, which points past the table when the number is
  // unknown. Number 19 ends here even if the data file has it.
  if (one == std::end(ACHIEVEMENTS) || !entry) refuseDamaged("no");

  Player& player = exchange.player;
  // Stars are claimed one after another, and the request doesn't say which: after 2 claimed stars,
  // `requirement3` and `reward3` apply.
  const std::int64_t star = player.number(claimedOf(*one)) + 1;
  const pugi::xml_attribute needed = entry.attribute(("requirement" + std::to_string(star)).c_str());
  // No such attribute means that the last star has been claimed already.
  if (!needed || countOf(*one, exchange.game, player) < needed.as_llong()) {
    throw Refusal{NOT_POSSIBLE, {"아직 달성하지 못한 업적입니다.", "This star hasn't been reached yet."}};
  }
  // The next claim counts on from this value, so no star is paid twice.
  player.set(claimedOf(*one), star);
  player.earn({.good = rules::currencyOfStar(no, entry.attribute("floor").as_int(), star),
               .count = entry.attribute(("reward" + std::to_string(star)).c_str()).as_int()});
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {1027, Proof::Session, "achievements", "", "", "", listAchievements},
    {1028, Proof::Signed, "claim a star", "", "", "", claimStar},
    {921, Proof::Signed, "best reputation", "", "", "",
     [](Exchange& exchange) { keepReputation(exchange, floorOf(exchange)); }},
};

}  // namespace

const Feature features::achievements = {
    .rows = ROWS,
};

}  // namespace server
