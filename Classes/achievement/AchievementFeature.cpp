#include "Kelpmoor.h"
#include "achievement/Achievement.h"
#include "achievement/AchievementManager.h"
#include "shop/Feature.h"
#include "shop/StatusBar.h"

namespace {

void drawBadge() {
  if (const StatusBar* bar = statusBar())
    bar->drawBadge("layerAchievement", "sprAchievement", m_kelpmoor->achievementManager->checkCompleted());
}

}  // namespace

const Feature& achievementFeature() {
  static constexpr MenuButton buttons[] = {
      {.selector = "achievementClicked", .pressed = [] { openPopup<Achievement>(); }, .inGradeTest = false}};
  static constexpr Feature feature{.buttons = buttons, .drawBadge = drawBadge, .ask = [] {
                                     return m_kelpmoor->achievementManager->getAchievementList();
                                   }};
  return feature;
}
