#pragma once

#include <array>
#include <string>

#include "engine/base/Object.h"
#include "rules/Goals.h"

// What an achievement counts: its number.
enum AchievementType {
  ACHIEVEMENT_COOKING = 0,  // dishes cooked
  ACHIEVEMENT_TREASURE = 1,
  ACHIEVEMENT_TOGO = 2,
  ACHIEVEMENT_SIZE = 3,
  ACHIEVEMENT_GRADE = 4,
  ACHIEVEMENT_LOTTERY = 5,
  ACHIEVEMENT_RECIPES = 6,  // that can be cooked
  ACHIEVEMENT_BIKE = 7,
  ACHIEVEMENT_BOAT = 8,
  ACHIEVEMENT_FRIEND_TIP = 9,
  ACHIEVEMENT_LIKES = 10,  // received
  ACHIEVEMENT_QUEST = 11,
  ACHIEVEMENT_MASTERED = 12,        // recipes at their last star
  ACHIEVEMENT_SOCIAL_COOKING = 13,  // dishes sold at the social stand
  ACHIEVEMENT_STREET_PET = 14,
  ACHIEVEMENT_REPUTATION = 15,  // the best one
  ACHIEVEMENT_TRUCK = 16,       // dishes sold
  ACHIEVEMENT_CLUB_MISSION = 17,
  ACHIEVEMENT_DRONE = 18,
  ACHIEVEMENT_CAFE_COOKING = 20,
  ACHIEVEMENT_CAFE_TREASURE = 21,
  ACHIEVEMENT_CAFE_SIZE = 22,
  ACHIEVEMENT_CAFE_GRADE = 23,
  ACHIEVEMENT_CAFE_RECIPES = 24,
  ACHIEVEMENT_CAFE_MASTERED = 25,
  ACHIEVEMENT_CAFE_REPUTATION = 26,
  ACHIEVEMENT_CAFE_TOGO = 27,
  ACHIEVEMENT_CAR = 28,
  ACHIEVEMENT_SEASONAL_RECIPES = 29,
  ACHIEVEMENT_PANTRY = 30,
  ACHIEVEMENT_FOOD_BANK = 31,
  ACHIEVEMENT_SALES_MISSION = rules::CLUB_SALES_ACHIEVEMENT,
  ACHIEVEMENT_MASTER_RECIPES = 33,  // open
  ACHIEVEMENT_SEASON_POINTS = 34,
};

// A long-running goal of one floor. It has four stars, each for a higher count.
class AchievementInfo : public engine::Object {
 public:
  static constexpr int STARS = rules::ACHIEVEMENT_STARS;

  int no = 0;  // an AchievementType
  int floor = 0;
  std::string title, title2, description;  // Korean, English
  // What each star asks for and pays.
  std::array<int, STARS> requirement{};
  std::array<int, STARS> reward{};

  int cnt = 0;
  int star = 0;  // claimed
  // A visited friend's.
  int visitCnt = 0;
  int visitStar = 0;

  const std::string& getTitle() const;
  // The stars that the count is good for, claimed or not.
  int getReachedStar() const;
  bool isClaimable() const { return star < STARS && cnt >= requirement[star]; }
  // The next star pays diamonds; else it pays viroru.
  bool paysDiamonds() const;
};
