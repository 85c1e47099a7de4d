#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "user/UserInfo.h"

inline constexpr int WAR_DISHES = 9;

// A club member in a sales mission.
class FrWarDetailInfo : public UserInfo {
 public:
  int frId = 0;
  int status = 1;
  int score = 0;
  int rank = 0;
  int position = 0;  // in the member list
  std::array<int, WAR_DISHES> cnt{};
};

// A sales mission: who sells the most of nine dishes. No mission runs while `warId` is 0.
class FrWarInfo : public engine::Object {
 public:
  int warCnt = 0;
  int warId = 0;
  std::int64_t startTime = 0, endTime = 0, joinTime = 0;
  int reward = 0;
  std::array<int, WAR_DISHES> foodId{};
  std::array<int, WAR_DISHES> totalCnt{};
  std::array<int, WAR_DISHES> myCnt{};
  std::vector<engine::Ref<FrWarDetailInfo>> members;
};
