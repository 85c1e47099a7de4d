#include "achievement/Achievement.h"
#include "shop/Feature.h"

const Feature& achievementFeature() {
  static constexpr MenuButton buttons[] = {
      {.selector = "achievementClicked", .pressed = [] { openPopup<Achievement>(); }, .inGradeTest = false}};
  static constexpr Feature feature{.buttons = buttons};
  return feature;
}
