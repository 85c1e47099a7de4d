#pragma once

#include "network/QtHttpClient.h"

// What a season's mission counts.
enum ChallengeType {
  CHALLENGE_COOKING = 10,
  CHALLENGE_TOGO = 11,
  CHALLENGE_CAFE_TOGO = 14,
  CHALLENGE_LOTTERY = 16,
  CHALLENGE_TRUCK = 17,
  CHALLENGE_WHALE = 18,
  CHALLENGE_CAFE_COOKING = 24,
};

// The season's challenge.
class ChallengeManager : public QtHttpClient {
 public:
  void Init();
  // The running season, the item of its mission of that type, and the count after adding `count`; 0 without
  // one.
  int getChallengeId() const;
  int getItemId(int type) const;
  int getCnt(int type, int count) const;
  void addCnt(int /*type*/, int /*count*/) {}
  // By how many percent a reward makes cooking on the first floor cheaper.
  int getCooking() const { return 0; }
};
