#pragma once

#include <cstdint>

// The weekly contests. Players of a class compete with each other, on each floor apart.
namespace rules {

// As requests number them.
enum Contest {
  GRADE_CONTEST = 0,     // the week's best grade test
  DISH_CONTEST = 1,      // portions that leave the ovens
  CLEANING_CONTEST = 2,  // piles
  ORDER_CONTEST = 3,     // points for all who take food along
  STRAY_CONTEST = 4,
  TRUCK_CONTEST = 5,
  DONATION_CONTEST = 6,
};
inline constexpr int CONTESTS = 7;

// What answers call a player's result.
inline constexpr const char* CONTEST_RESULTS[CONTESTS] = {
    "weeklyGradeScore", "weeklyFoodCnt",      "weeklyTreasureCnt",   "weeklyOrderScore",
    "weeklyPuppyCnt",   "weeklyTruckFoodCnt", "weeklyDonationPoint",
};

// A class holds for the week: it follows from the level on its Monday.
inline constexpr int CONTEST_CLASSES = 3;
constexpr int classInContests(std::int64_t level) {
  if (level < 100) return 0;
  return level < 300 ? 1 : 2;
}

// So many contests are open to a class, from the first. Beginners have no second floor and no food bank.
constexpr int contestsFor(int floor, int playersClass) {
  if (floor == 1) return playersClass == 0 ? 0 : ORDER_CONTEST + 1;
  return playersClass == 0 ? DONATION_CONTEST : CONTESTS;
}

// Points for orders.
inline constexpr int POINTS_FOR_TAKEOUT = 1;
inline constexpr int POINTS_FOR_BIKE = 5;
inline constexpr int POINTS_FOR_DRONE = 5;
inline constexpr int POINTS_FOR_WHALE = 10;
inline constexpr int POINTS_FOR_BOAT = 20;
inline constexpr int POINTS_FOR_CAR = 10;
// On the second floor a larger order is worth more.
constexpr int pointsForCafeTakeout(std::int64_t portions) {
  constexpr int forOnePoint = 4;
  constexpr int most = 5;
  return portions < most * forOnePoint ? static_cast<int>(portions / forOnePoint) : most;
}

struct ContestPrize {
  int lastPlace;  // that has it
  int gold;       // on the first floor
  int diamonds;   // on the second
  int score;      // for the hall of fame
};
inline constexpr ContestPrize CONTEST_PRIZES[] = {
    // last place, gold, diamonds, score
    {1, 1'000'000, 100, 100},
    {2, 500'000, 50, 50},
    {3, 300'000, 30, 30},
    {25, 100'000, 10, 10},
};

}  // namespace rules
