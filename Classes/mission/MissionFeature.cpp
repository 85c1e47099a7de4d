#include "mission/Mission.h"
#include "shop/Feature.h"

const Feature& missionFeature() {
  static constexpr MenuButton buttons[] = {
      {.selector = "missionClicked", .pressed = [] { openPopup<Mission>(); }, .inGradeTest = false}};
  static constexpr Feature feature{.buttons = buttons};
  return feature;
}
