/*
 * Describes the menu's grade button: a press runs openGrade(), it is marked as unavailable during
 * a grade test, and SEE_GRADES is its sole tutorial step.
 */
#include "grade/Grade.h"
#include "rules/Tutorial.h"
#include "shop/Feature.h"

const Feature& gradeFeature() {
  static constexpr MenuButton buttons[] = {{.selector = "testClicked",
                                            .pressed = openGrade,
                                            .inGradeTest = false,
                                            .firstStep = rules::SEE_GRADES,
                                            .lastStep = rules::SEE_GRADES}};
  static constexpr Feature feature{.buttons = buttons};
  return feature;
}
