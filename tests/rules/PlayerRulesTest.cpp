/*
 * Checks the rules of a player's progress: levels, the stars and locks of recipes, prices for
 * finishing early, and the grades and treasures of a restaurant. The tables hold mainly the values
 * on both sides of a step, because that is where a wrong comparison shows.
 */
#include <gtest/gtest.h>

#include <vector>

#include "Classes/rules/Levels.h"
#include "Classes/rules/Prices.h"
#include "Classes/rules/Recipes.h"
#include "Classes/rules/Restaurant.h"

namespace rules {

// GoogleTest finds this by the namespace of its argument, so it has to stay outside the unnamed
// namespace below. It makes a failed comparison of ranks readable.
void PrintTo(const Rank& rank, std::ostream* out) {
  *out << "level " << rank.level << " with " << rank.exp;
}

namespace {

TEST(Levels, TakeWhatIsLeftOverAndEndAtTheTop) {
  // Level 1 takes 100 and level 2 takes 200, so 350 from the start leave 50 at level 3. At 998 the
  // 99,700 and 500 exceed the 99,800 needed, but the top level keeps nothing of the rest.
  const struct {
    Rank before;
    std::int64_t amount;
    Rank after;
  } cases[] = {
      {{1, 50}, 49, {1, 99}},         {{1, 50}, 50, {2, 0}},     {{1, 0}, 350, {3, 50}},
      {{998, 99'700}, 500, {999, 0}}, {{999, 0}, 500, {999, 0}}, {{1, 0}, 100'000'000, {999, 0}},
  };
  for (const auto& one : cases) EXPECT_EQ(gainExp(one.before, one.amount), one.after) << one.amount;
  EXPECT_EQ(gainFoodBankExp({0, 0}, 1200), (Rank{2, 100}));
}

TEST(Recipes, GainStarsWithTheirCookings) {
  const struct {
    // A count of -1 gives no star, while 0 already gives the first. With six stars the next goal
    // stays at 250, as there is no further one.
    std::int64_t cookings;
    int stars, next;
  } cases[] = {{-1, 0, 0}, {0, 1, 10}, {9, 1, 10}, {10, 2, 40}, {249, 5, 250}, {250, 6, 250}, {9999, 6, 250}};
  for (const auto& one : cases) {
    EXPECT_EQ(starsOf(one.cookings), one.stars) << one.cookings;
    EXPECT_EQ(cookingsForNextStar(one.stars), one.next) << one.cookings;
  }
}

TEST(Recipes, OpenOneLockAfterTheOther) {
  // Level 3 opens after two trainings, so the first level needs none. The master recipe looks at
  // the stars alone: many trainings and pieces don't help with 47 of them.
  const RecipeNeeds third{.level = 3}, legend{.level = 1, .pieces = LEGEND_PIECES},
      master{.isMasterRecipe = true};
  EXPECT_TRUE(locksOf(third, {.trainings = 1}).level);
  EXPECT_FALSE(locksOf(third, {.trainings = 2}));
  EXPECT_TRUE(locksOf(legend, {.pieces = 9}).coupon);
  EXPECT_FALSE(locksOf(legend, {.pieces = 10}));
  EXPECT_TRUE(locksOf(master, {.trainings = 9, .pieces = 99, .stars = 47}).master);
  EXPECT_FALSE(locksOf(master, {.stars = 48}));
}

TEST(Prices, FinishingADishIsDearerForLargePotsAndOnTheSecondFloor) {
  const struct {
    // Time counts by minutes begun: one second past a full minute raises the price from 3 to 4.
    // The same dish costs 7 on floor 0 and 38 on floor 1.
    int floor, secondsLeft, portions, price;
  } cases[] = {{0, 0, 10, 0},   {0, 1, 10, 1},     {0, 60, 900, 3},
               {0, 61, 900, 4}, {0, 3600, 100, 7}, {1, 3600, 100, 38}};
  for (const auto& one : cases)
    EXPECT_EQ(priceToFinishDish(one.floor, one.secondsLeft, one.portions), one.price)
        << one.secondsLeft << " on " << one.floor;
}

TEST(Prices, FinishingAnUpgradeCostsEachFiveMinutesBegun) {
  // A day has 288 times five minutes. Time that has already run out costs nothing.
  const std::int64_t cases[][2] = {{-5, 0}, {0, 0}, {1, 1}, {300, 1}, {301, 2}, {86'400, 288}};
  for (const auto& [seconds, price] : cases) EXPECT_EQ(priceToFinishUpgrade(seconds), price) << seconds;
}

TEST(Prices, SlotsThatCostNothingAreOpen) {
  for (const int floor : {0, 1}) {
    // The price list and the number of free slots are kept apart, so this makes sure that they
    // agree for each slot on both floors.
    for (int slot = 0; slot < COOKING_SLOTS; ++slot)
      EXPECT_EQ(priceOfCookingSlot(floor, slot).count == 0, slot < freeCookingSlots(floor))
          << floor << ", " << slot;
  }
}

TEST(Restaurant, AGradeIsReachedWithItsScore) {
  // The array holds the scores themselves, so std::identity serves as the way to read one. A score
  // below the first step, or a list without steps, still gives grade 0.
  const int grades[] = {0, 100, 200};
  const int cases[][2] = {{-1, 0}, {0, 0}, {99, 0}, {100, 1}, {199, 1}, {200, 2}, {5000, 2}};
  for (const auto& [score, grade] : cases) EXPECT_EQ(gradeOf(score, grades, std::identity()), grade) << score;
  EXPECT_EQ(gradeOf(100, std::vector<int>(), std::identity()), 0);
}

TEST(Restaurant, TreasuresGrowWithLevelAndGrade) {
  // One treasure, and one more for every five levels, up to ten: level 44 gives 8 + 1. The gold is
  // 500 for every five grades begun, and 500 for grade 0 as well.
  const int counts[][2] = {{1, 1}, {4, 1}, {5, 2}, {44, 9}, {45, 10}, {999, 10}};
  for (const auto& [level, count] : counts) EXPECT_EQ(mostTreasures(level), count) << level;
  const int gold[][2] = {{0, 500}, {1, 500}, {5, 500}, {6, 1000}, {25, 2500}};
  for (const auto& [grade, amount] : gold) EXPECT_EQ(goldOfTreasure(grade), amount) << grade;
}

}  // namespace
}  // namespace rules
