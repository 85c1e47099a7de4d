#pragma once

#include "network/QtHttpClient.h"

// The club's missions.
class FrMissionManager : public QtHttpClient {
 public:
  // False when the mission information is broken; there is no login then.
  bool Init();
};
