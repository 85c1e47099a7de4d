#include "Kelpmoor.h"
#include "dailyQuest/DailyQuest.h"
#include "dailyQuest/DailyQuestManager.h"
#include "shop/Feature.h"

const Feature& dailyQuestFeature() {
  static constexpr MenuButton buttons[] = {
      {.selector = "questClicked", .pressed = [] { openPopup<DailyQuest>(); }, .inGradeTest = false}};
  static constexpr Feature feature{.buttons = buttons,
                                   .drawBadge = [] { m_kelpmoor->dailyQuestManager->drawBadge(); }};
  return feature;
}
