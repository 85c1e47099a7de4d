#pragma once

#include <string>

#include "engine/base/Object.h"
#include "rules/Goods.h"

// A mission of the season.
class ChallengeItemInfo : public engine::Object {
 public:
  int id = 0;
  int type = 0;      // what it counts: a ChallengeType
  int cnt = 0;       // to be reached
  int myCnt = 0;     // reached
  int point = 0;     // what it gives when it is claimed
  double sTime = 0;  // counts from then on
  int reward = 0;    // 1: claimed

  bool isComplete() const { return myCnt >= cnt; }
  bool isClaimable() const { return isComplete() && reward == 0; }

  // Its name, what has to be done, and a picture of it; empty for an unknown type.
  std::string getType() const;
  std::string getDescription() const;
  std::string getPicture() const;
};

// What a season's reward is, beside the goods in rules::GOODS.
enum ChallengeReward {
  SEASON_SHELF = 5,    // the ingredient store's shelves hold so many more
  SEASON_TIP = 6,      // guests of the first floor tip so many percent more
  SEASON_COOKING = 8,  // cooking on the first floor costs so many percent less
  SEASON_SKIN = 11,
};

// A reward for the season's points.
class ChallengeRewardInfo : public engine::Object {
 public:
  int id = 0;
  int point = 0;  // what it asks for
  int tier = 0;   // 1: only with the premium pass
  int type = 0;   // a good (rules::GoodNames::season) or a ChallengeReward
  int cat = 0, itemId = 0;
  int amount = 0;
  int reward = 0;  // 1: claimed

  rules::Good getGood() const;  // NOTHING for a ChallengeReward
  bool isAdvantage() const;     // which ends with the season
  // "Gold: 5,000"; the season's skin has a name and a picture of its own.
  std::string getReward() const;
  std::string getPicture() const;
};
