#pragma once

#include "Classes/rules/Goods.h"

// What goals ask for and pay, beside their data files.
namespace rules {

// --- Achievements

inline constexpr int ACHIEVEMENT_STARS = 4;
inline constexpr int CLUB_SALES_ACHIEVEMENT = 32;

// The last star pays diamonds, and so do all of the second floor and of the club's sales missions.
constexpr Good currencyOfStar(int achievement, int floor, int star) {
  const bool isRare = star == ACHIEVEMENT_STARS || achievement == CLUB_SALES_ACHIEVEMENT || floor == 1;
  return isRare ? DIAMOND : VIRORU;
}

// --- Level missions: what each type asks for

enum MissionType : int {
  MISSION_GREETING,
  MISSION_PHOTO,
  MISSION_LINKED_ACCOUNT,
  MISSION_GRADE_TEST,  // better than a beginner's score
  MISSION_TRAINED_CHEF,
  MISSION_TRAINED_SERVER,
  MISSION_TRAINED_CASHIER,
  MISSION_GOOD_FOOD_TABLE,
  MISSION_FOOD_STORAGE,
  MISSION_GOOD_SEAT,
  MISSION_SIZE,
  MISSION_CHEFS,
  MISSION_SERVERS,
  MISSION_CASHIERS,
  MISSION_PET,
  MISSION_SOCIAL_LEVEL,  // its own level is the social one, and its experience, too
};
inline constexpr int BEGINNERS_SCORE = 100;
// What beginners can't buy yet, as the missions' texts say: the reputation of a good table and of a good
// chair, and the room on a good food table.
inline constexpr int REPUTATION_OF_GOOD_SEAT = 18;
inline constexpr int ROOM_ON_GOOD_FOOD_TABLE = 1000;

}  // namespace rules
