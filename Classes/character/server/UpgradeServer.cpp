/*
 * Lists a waiter's skills by upgrade level, the second one only after the first is complete.
 */
#include "character/server/UpgradeServer.h"

#include "common/Text.h"

void UpgradeServer::drawSkills() {
  constexpr int everybodyTips = 5;
  const int level = who().upgradeLevel;
  // Level 3 gives 80%; from level 5 it stays at 100%.
  const int chance = level < everybodyTips ? 50 + 10 * level : 100;
  drawSkill(1, tr("팁 확률", "Tip Chance"), std::to_string(chance) + "%",
            level < everybodyTips ? "+10%" : "");
  if (level < everybodyTips) return;
  const bool isFast = level > everybodyTips;
  drawSkill(2, tr("이동 속도", "Movement Speed"), isFast ? "115%" : "100%", isFast ? "" : "+15%");
}
