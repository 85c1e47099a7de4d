#pragma once

#include "common/QtEffect.h"

class AchievementInfo;

// Tells for three seconds that an achievement's next star can be claimed. Nothing below it waits.
class AchievementPopup : public QtEffect {
 public:
  static void show(engine::Node* layer, const AchievementInfo& info);
  bool init(const AchievementInfo& info);
};
