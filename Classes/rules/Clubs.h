#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>

// Clubs and their missions, in game and server.
namespace rules {

inline constexpr int CLUB_FROM_LEVEL = 20;
inline constexpr int CLUB_RENAME_PRICE = 1'000'000;  // gold

// What a club asks of whoever wants to join, and how many it takes.
struct ClubRange {
  int least, most, step;
};
inline constexpr ClubRange CLUB_MIN_LEVEL{CLUB_FROM_LEVEL, 100, 10}, CLUB_ROOM{15, 30, 5};
// Nobody has to leave.
constexpr ClubRange roomOfClub(int members) {
  const auto [least, most, step] = CLUB_ROOM;
  return {std::clamp((members + step - 1) / step * step, least, most), most, step};
}

// --- The club's level ---

inline constexpr int HIGHEST_CLUB_LEVEL = 10;
// What the next level takes.
constexpr int expOfClubLevel(int level) {
  return 100 * level;
}
// The CEO can pay for what is missing.
constexpr int giftCardsForClubLevel(int level, int exp) {
  constexpr int each = 10;
  return (expOfClubLevel(level) - exp + each - 1) / each;
}

// Of each week's best clubs, in diamonds for every member.
inline constexpr std::array CLUB_PRIZES{10, 8, 6, 4, 2};

// --- Missions ---

// What the members do in each, counted for the whole club.
enum ClubMission {
  CLEAN_UPS = 0,
  TAKEOUT_GUESTS = 1,
  GRADE_SCORE = 2,
  BIKE_DELIVERIES = 3,
  BOAT_ORDERS = 4,
  STREET_PETS = 5,
  TRUCK_DISHES = 6,
  CLUB_MISSIONS = 7,
};

// The durations to choose from, in seconds.
inline constexpr std::array MISSION_TIMES{86400, 86100};

inline constexpr int MISSION_LEVELS = 10;
// A club with fewer members is counted as if it had so many.
inline constexpr int FEWEST_COUNTED = 10;
using MissionTargets = std::array<int, MISSION_LEVELS>;
// The score that each level needs, by how many members the club had at the start.
inline MissionTargets missionTargets(int mission, int members) {
  constexpr double eachMember[CLUB_MISSIONS] = {2.0, 2.0, 750.0, 0.2, 0.1, 0.4, 10.0};
  const double step = eachMember[mission] * std::max(members, FEWEST_COUNTED);
  MissionTargets targets;
  for (int i = 0; i < MISSION_LEVELS; ++i) targets[i] = static_cast<int>(std::ceil(step * (i + 1)));
  return targets;
}

// A level brings each member who scored a diamond.
inline int missionLevels(const MissionTargets& targets, int score) {
  const auto missed = std::find_if(targets.begin(), targets.end(), [score](int t) { return score < t; });
  return static_cast<int>(missed - targets.begin());
}

// More diamonds for members who scored much, in a mission with enough of them.
constexpr int missionBonus(int mission, int score, int members) {
  constexpr int NEVER = INT32_MAX;
  constexpr int bonuses = 6, enough = 10;
  constexpr int scores[CLUB_MISSIONS][bonuses] = {
      {20, 24, 28, 32, 36, 40},
      {20, 25, 30, 35, 40, 60},
      {7500, 9000, 10500, 12000, 13500, 15000},
      {2, NEVER, 3, NEVER, 4, 6},
      {1, NEVER, NEVER, NEVER, 2, 3},
      {4, 5, 6, 7, 8, 12},
      {100, 125, 150, 175, 200, 300},
  };
  if (mission < 0 || mission >= CLUB_MISSIONS || members < enough) return 0;
  int bonus = bonuses;
  while (bonus > 0 && score < scores[mission][bonus - 1]) --bonus;
  return bonus;
}

constexpr int missionGold(int members, int clubLevel) {
  constexpr int counted = 15, each = 2000;
  return std::min(members, counted) * clubLevel * each;
}

// --- Sales missions ---

// The club needs so many members.
inline constexpr int MEMBERS_TO_SELL = 5;
inline constexpr std::array SALES_MISSION_TIMES{259200, 258900};
// So long after its end a sales mission can still be looked at, and no other begins.
inline constexpr int SALES_MISSION_REST = 345600;

// What the whole club has sold of a dish earns stars.
constexpr int starsOfDish(int sold) {
  constexpr int each = 10000, most = 5;
  return std::min(sold / each, most);
}
inline constexpr int MOST_STARS = 45;

struct SalesReward {
  struct Part {
    int base, bonus;
    int sum() const { return base + bonus; }
  };
  Part gold, viroru, diamonds;
};
// By what the player has sold of all dishes; each star adds two per cent.
inline SalesReward salesReward(int sold, int stars) {
  const auto raised = [stars](int base) {
    return SalesReward::Part{base, static_cast<int>(std::int64_t{base} * 2 * stars / 100)};
  };
  const int gold = 10 * sold;
  const int viroru = static_cast<int>(std::sqrt(gold / 100));
  return {raised(gold), raised(viroru), raised(viroru / 10)};
}

}  // namespace rules
