#include "grade/Grade.h"
#include "shop/Feature.h"

const Feature& gradeFeature() {
  static constexpr MenuButton buttons[] = {{.selector = "testClicked",
                                            .pressed = openGrade,
                                            .inGradeTest = false,
                                            .firstStep = Grade::TUTORIAL_STEP,
                                            .lastStep = Grade::TUTORIAL_STEP}};
  static constexpr Feature feature{.buttons = buttons};
  return feature;
}
