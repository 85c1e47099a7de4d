/*
 * Checks the rules for how long dishes cook, how those that wait move up, and how portions, costs
 * and experience are rounded. Times are seconds on one clock, and many cases begin at 1000 so that
 * the ends can be worked out by hand.
 */
#include "Classes/rules/Cooking.h"

#include <gtest/gtest.h>

#include <vector>

namespace rules {
namespace {

// With a boost until 1100, the first 100 seconds do the work of 400, and the other 200 follow at
// normal speed, which ends at 1300. Ends are rounded up: 10 seconds of work take 2.5 and end at
// 1003. Negative work isn't sped up.
TEST(Cooking, ABoostedChefWorksFourTimesAsFast) {
  const struct {
    std::int64_t seconds;
    double boostEnd, end;
  } cases[] = {
      {600, 1000, 1600},    // none
      {600, 1000.5, 1600},  // less than a second is none, too
      {600, 1100, 1300},    // ends on the way
      {400, 1100, 1100},   {200, 1100, 1050}, {10, 9000, 1003}, {0, 9000, 1000}, {-5, 9000, 995},
  };
  for (const auto& one : cases)
    EXPECT_EQ(endOfWork(1000, one.seconds, one.boostEnd), one.end)
        << one.seconds << " until " << one.boostEnd;
}

// But for what rounding takes.
TEST(Cooking, WorkLeftIsTheWayBack) {
  for (const std::int64_t seconds : {100, 400, 401, 600}) {
    for (const double boostEnd : {900, 1000, 1050, 1100, 5000}) {
      const double end = endOfWork(1000, seconds, boostEnd);
      // In a long boost, 401 seconds take 100.25, rounded up to 101, which reads back as 404. That
      // is the largest error allowed.
      EXPECT_NEAR(workLeft(1000, end, boostEnd), seconds, BOOST - 1) << seconds << " until " << boostEnd;
    }
  }
  EXPECT_LE(workLeft(1000, 990, 5000), 0);
}

// Three dishes of 600 seconds, each begun when the one before was done, the first at 1000.
TEST(Cooking, WhatWaitsMovesUp) {
  // When the first dish goes at 1100, the second ends at 1700 and the third at 2300, while the
  // first one's own end stays. In the last case the second needs 150 seconds of the boost and ends
  // at 1250; the 50 that remain do 200 seconds of the third's work, and the other 400 last until
  // 1700.
  const struct {
    const char* what;
    std::size_t place;
    double now, boostEnd;
    std::vector<double> ends;
  } cases[] = {
      {"the first", 0, 1100, 0, {1600, 1700, 2300}},
      {"one that waits", 1, 1100, 0, {1600, 2200, 2200}},
      {"one whose end has passed unseen", 0, 1650, 0, {1600, 2200, 2800}},
      {"the last", 2, 1100, 0, {1600, 2200, 2800}},
      {"into a boost, which does more of their work", 0, 1100, 1300, {1600, 1250, 1700}},
  };
  for (const auto& one : cases) {
    std::vector<Cooking> queue{{1600}, {2200}, {2800}};
    moveUp(queue, one.place, one.now, one.boostEnd);
    for (std::size_t i = 0; i < queue.size(); ++i)
      EXPECT_EQ(queue[i].end, one.ends[i]) << one.what << ", " << i;
  }
}

// Three dishes of 600 seconds in a boost that began with the first.
TEST(Cooking, WhatWaitsInABoostKeepsItsWork) {
  for (const double boostEnd : {1300.0, 1400.0, 9000.0}) {
    std::vector<Cooking> queue;
    // Each dish starts where the one before ends, so a boost until 1300 gives the ends 1150, 1300
    // and 1900.
    for (double start = 1000; queue.size() < 3; start = queue.back().end)
      queue.push_back({endOfWork(start, 600, boostEnd)});
    moveUp(queue, 0, 1060, boostEnd);
    EXPECT_EQ(queue[1].end, endOfWork(1060, 600, boostEnd)) << boostEnd;
    EXPECT_EQ(queue[2].end, endOfWork(queue[1].end, 600, boostEnd)) << boostEnd;
  }
}

TEST(Cooking, WhoWaitsForNobodyBeginsNow) {
  std::vector<Cooking> queue{{1600, true}, {2200}, {2800}};
  moveUp(queue, 0, 1700, 0);  // it was done already
  EXPECT_EQ(queue[1].end, 2200);
  // The dish before the third goes and the first is done, so the third begins now, at 1700, and
  // not at the first one's end.
  moveUp(queue, 1, 1700, 0);
  EXPECT_EQ(queue[2].end, 2300);
}

TEST(Cooking, PortionsCostsAndExperienceAreWhole) {
  EXPECT_EQ(portionsOf(15, 5), 15);
  // 5 percent more than 20 is 21, but 15 would become 15.75 and loses the fraction. Costs don't: 3
  // times 5 less 10 percent is 13.5 and becomes 14.
  EXPECT_EQ(portionsOf(20, 5), 21);
  EXPECT_EQ(costOfCooking(3, 5, 10), 14);
  // This is more than a 32-bit int can hold.
  EXPECT_EQ(costOfCooking(1'000'000, 5000, 50), 2'500'000'000);
  EXPECT_EQ(expForServing(0), 0);
  EXPECT_EQ(expForServing(10), 1);
  EXPECT_EQ(expForServing(11), 2);
}

}  // namespace
}  // namespace rules
