#include "dailyQuest/DailyQuest.h"
#include "shop/Feature.h"

const Feature& dailyQuestFeature() {
  static constexpr MenuButton buttons[] = {
      {.selector = "questClicked", .pressed = [] { openPopup<DailyQuest>(); }, .inGradeTest = false}};
  static constexpr Feature feature{.buttons = buttons};
  return feature;
}
