/*
 * Checks how a shelf of ingredients fills up with time and how many guests the cafe's reputation
 * brings.
 */
#include "Classes/rules/Ingredients.h"

#include <gtest/gtest.h>

#include "Classes/rules/Reputation.h"

namespace rules {
namespace {

// From 850 to 1000 are 150 seconds, which makes two units of 60 and half of a third. The count
// goes from 1 to 3, and the start moves by 120 to 970, so the half isn't lost. A shelf that gets
// full on the way starts at the present time instead.
TEST(Ingredients, AShelfRefillsUnitByUnit) {
  constexpr double now = 1000;
  const struct {
    const char* what;
    Stock before;
    int seconds, most;
    Stock after;
  } cases[] = {
      {"half a unit is on its way", {1, 850}, 60, 5, {3, 970}},
      {"full on the way", {3, 850}, 60, 5, {5, 1000}},
      {"not one yet", {1, 950}, 60, 5, {1, 950}},
      {"more than there is room for", {7, 850}, 60, 5, {5, 850}},
      {"a clock that was set back", {1, 5000}, 60, 5, {1, 5000}},
      {"an ingredient that isn't sold any more", {1, 850}, 0, 5, {1, 850}},
  };
  for (const auto& one : cases) {
    const Stock after = refilled(one.before, now, one.seconds, one.most);
    EXPECT_EQ(after.count, one.after.count) << one.what;
    EXPECT_EQ(after.since, one.after.since) << one.what;
  }
}

TEST(Ingredients, TheCafeHasAGuestForEachStepOfItsReputation) {
  // The pairs 149 and 150, or 1349 and 1350, show that a step is reached with its exact number.
  for (const auto& [reputation, guests] :
       {std::pair(149, 0), std::pair(150, 1), std::pair(1349, 2), std::pair(1350, 3), std::pair(134'999, 29),
        std::pair(900'000, 30)})
    EXPECT_EQ(cafeGuests(reputation), guests) << reputation;
}

}  // namespace
}  // namespace rules
