/*
 * Describes achievements as one constant feature: a button that opens their screen, a way to draw
 * the badge, and the request that fetches counts and stars.
 */
#include "Kelpmoor.h"
#include "achievement/Achievement.h"
#include "achievement/AchievementManager.h"
#include "shop/Feature.h"

const Feature& achievementFeature() {
  static constexpr MenuButton buttons[] = {
      {.selector = "achievementClicked", .pressed = [] { openPopup<Achievement>(); }, .inGradeTest = false}};
  static constexpr Feature feature{
      .buttons = buttons,
      .drawBadge = [] { m_kelpmoor->achievementManager->drawBadge(); },
      .ask = [] { return m_kelpmoor->achievementManager->getAchievementList(); }};
  return feature;
}
