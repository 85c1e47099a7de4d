#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "franchise/FrUserInfo.h"

inline constexpr int WAR_DISHES = 9;

// A club member in a sales mission, with what they have sold of each dish.
class FrWarDetailInfo : public FrUserInfo {
 public:
  std::array<int, WAR_DISHES> cnt{};
};

// A sales mission: the club sells as much as it can of nine dishes, one of each line. There is none while
// `warId` is 0.
class FrWarInfo : public engine::Object {
 public:
  int warCnt = 0;  // how many the club has had
  int warId = 0;
  std::int64_t startTime = 0, endTime = 0;
  std::int64_t joinTime = 0;  // when the player joined the club
  int reward = 0;             // 1 once the player has taken it
  std::array<int, WAR_DISHES> foodId{};
  std::array<int, WAR_DISHES> totalCnt{};
  std::array<int, WAR_DISHES> myCnt{};
  std::vector<engine::Ref<FrWarDetailInfo>> detailList;
};

// One of the club's past sales missions.
struct FrWarSummaryInfo : engine::Object {
  void read(const pugi::xml_node& row);

  int index = 0;  // its place in the list
  int warId = 0;
  int cnt = 0;   // dishes sold
  int star = 0;  // of 45
  int user = 0;  // who took part
  std::int64_t endTime = 0;
};
