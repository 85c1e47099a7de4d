#pragma once

#include "network/QtHttpClient.h"

namespace engine {
class Node;
}

// Achievements.
class AchievementManager : public QtHttpClient {
 public:
  // `n` more of what that achievement counts.
  bool addCnt(engine::Node* /*layer*/, int /*type*/, int /*n*/ = 1) { return false; }
};
