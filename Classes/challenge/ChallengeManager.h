#pragma once

#include "network/QtHttpClient.h"

// The season's challenge.
class ChallengeManager : public QtHttpClient {
 public:
  void Init();
  // The running season, the item of its mission of that type, and the count after adding `count`; 0 without one.
  int getChallengeId() const;
  int getItemId(int type) const;
  int getCnt(int type, int count) const;
};
