/*
 * Puts clocks that jump before PlayersTime and checks which moment it makes of them. The first
 * test builds a new PlayersTime for each evening, from the Past that the evening before has left;
 * the second keeps one and moves the clock apart from the uptime. In both, follow() comes first
 * and now() is read after it.
 */
#include "server/PlayersTime.h"

#include <gtest/gtest.h>

#include <vector>

namespace {

constexpr double DAY = 86'400;
constexpr double HOUR = 3'600;
constexpr double FIRST = 21'000 * DAY + 20 * HOUR;  // an evening at eight

// Somebody plays for an hour; `clock` and what is expected count from the first evening, in days.
struct Evening {
  double clock;
  double begins;
};

// In the first case the clock returns from day 30 to day 1. That evening goes on where the last
// one ended, at 30 days and an hour; the next, at day 2, counts as 31, so 29 whole days are added
// from then on.
TEST(PlayersTime, AClockThatWasWrongCostsADayAtMost) {
  constexpr double hour = HOUR / DAY;
  // Cancels FIRST when the start is worked out, which leaves a clock at zero, the beginning of
  // 1970.
  constexpr double in1970 = -FIRST / DAY;
  const struct {
    const char* what;
    std::vector<Evening> evenings;
  } cases[] = {
      {"ahead by a month",
       {{0, 0}, {30, 30}, {1, 30 + hour}, {2, 31}, {3, 32}, {4, 33}, {5, 34}, {6, 35}, {7, 36}}},
      {"by a month when the first player came", {{30, 30}, {1, 30 + hour}, {2, 31}, {3, 32}}},
      {"by a month, and nobody came for longer", {{0, 0}, {30, 30}, {1, 30 + hour}, {40, 40}, {41, 41}}},
      {"by an hour", {{0, 0}, {1 + hour, 1 + hour}, {1 + hour, 1 + 2 * hour}, {2, 2}, {3, 3}}},
      {"by three minutes", {{0, 0}, {1 + hour / 20, 1 + hour / 20}, {1 + hour, 1 + 1.05 * hour}, {2, 2}}},
      {"1970 for one start", {{0, 0}, {in1970, hour}, {1, 1}, {2, 2}}},
      {"1970 after a month ahead", {{0, 0}, {30, 30}, {in1970, 30 + hour}, {2, 30 + 2 * hour}, {3, 31}}},
      {"set to and fro",
       {{0, 0},
        {1 + hour, 1 + hour},
        {2 * hour, 1 + 2 * hour},
        {1 + 3 * hour, 1 + 3 * hour},
        {4 * hour, 1 + 4 * hour},
        {1 + 5 * hour, 1 + 5 * hour},
        {6 * hour, 1 + 6 * hour},
        {2, 2}}},
      {"a second, shorter leap costs its length",
       {{0, 0}, {30, 30}, {1, 30 + hour}, {4, 33}, {2, 33 + hour}, {3, 33 + 2 * hour}, {5, 34}}},
  };
  for (const auto& [what, evenings] : cases) {
    SCOPED_TRACE(what);
    server::PlayersTime::Past file;
    for (const auto& [clock, begins] : evenings) {
      server::PlayersTime time(file);
      const double start = FIRST + clock * DAY;
      time.follow(start, 0);
      EXPECT_NEAR((time.now() - FIRST) / DAY, begins, 1e-6) << "at " << clock;
      if (file.firstCame == 0) file.firstCame = time.now();
      time.follow(start + HOUR, HOUR);
      file.heard = time.now();
      file.daysAhead = time.daysAhead();
    }
  }
}

TEST(PlayersTime, KeepsItsDifferenceUntilTheClockIsSet) {
  server::PlayersTime time({.firstCame = FIRST, .heard = FIRST + 180});
  double clock = FIRST;
  double uptime = 0;
  // What has passed moves clock and uptime alike; `set` moves the clock alone, and only by
  // comparing the two can a changed clock be told from time that went by.
  const auto after = [&](double passed, double set = 0) {
    clock += passed + set;
    uptime += passed;
    time.follow(clock, uptime);
    return time.now() - FIRST;
  };
  EXPECT_EQ(after(0), 180);
  EXPECT_EQ(after(HOUR), HOUR + 180) << "the clock has passed the last moment";
  EXPECT_EQ(after(HOUR, 2), 2 * HOUR + 182) << "a time server's correction";
  EXPECT_EQ(after(HOUR, -2 * DAY - 2), 3 * HOUR + 182) << "set back, time goes on";
  EXPECT_EQ(after(HOUR), 4 * HOUR + 182);
  // The clock stands at 5 hours again, beyond the 4 hours and 182 seconds reached so far, so the
  // difference of 182 is dropped.
  EXPECT_EQ(after(0, 2 * DAY + HOUR), 5 * HOUR) << "set ahead, the clock counts alone";
}

}  // namespace
