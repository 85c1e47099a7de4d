#pragma once

#include "network/QtHttpClient.h"

// What a season's mission counts.
enum ChallengeType {
  CHALLENGE_TOGO = 11,
  CHALLENGE_CAFE_TOGO = 14,
  CHALLENGE_LOTTERY = 16,
  CHALLENGE_TRUCK = 17,
  CHALLENGE_WHALE = 18,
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
};
