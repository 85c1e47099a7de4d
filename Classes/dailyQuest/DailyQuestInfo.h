#pragma once

#include <string>

#include "engine/base/Object.h"
#include "user/Rewards.h"

// What a daily quest counts.
enum DailyQuestType {
  QUEST_TOGO = 0,
  QUEST_TREASURE = 1,
  QUEST_BIKE = 2,
  QUEST_FRIEND_TIP = 3,
  QUEST_STREET_PET = 4,  // each kind of pet is a sub-type
  QUEST_LOTTERY = 5,
  QUEST_BOAT = 6,
  QUEST_LIKE = 7,
  QUEST_TRUCK = 8,
  QUEST_WHALE = 9,
  QUEST_DRONE = 10,
  QUEST_CAFE_TOGO = 11,
  QUEST_CAFE_TREASURE = 12,
  QUEST_CAR = 13,
};

// One of today's small goals.
class DailyQuestInfo : public engine::Object {
 public:
  int index = 0;  // its place in the list
  int questId = 0;
  int questType = 0;
  int questSubType = 0;
  int questCnt = 0;                   // to be reached
  double startTime = 0, endTime = 0;  // seconds of the server's clock
  Reward reward;
  int exp = 0;
  int socialExp = 0;  // counts when there is no other experience
  int achievedCnt = 0;
  int rewardStatus = 0;       // 1: claimed
  std::string title, title2;  // Korean, English
  std::string description, description2;

  const std::string& getTitle() const;
  const std::string& getDescription() const;
  bool isClaimable() const { return achievedCnt >= questCnt && rewardStatus == 0; }
};
