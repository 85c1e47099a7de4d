/*
 * Registers entries for the grade screens, including a grade test played to its end without
 * waiting. That run sets the score and frame count itself and moves the clock by hand, so the
 * result arrives within one call.
 */
#include "grade/Grade.h"
#include "Kelpmoor.h"
#include "engine/Host.h"
#include "engine/system/Clock.h"
#include "grade/GradeHelp.h"
#include "grade/GradeQuestion.h"
#include "grade/GradeTest.h"
#include "grade/Review.h"
#include "rules/GradeTest.h"
#include "shop/Restaurant.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"

namespace {

// Long frames, of which the last one ends it.
void endTest() {
  // The user manager is told of the test before its mode starts; mode<GradeTest>() can find it
  // only after that.
  m_kelpmoor->userManager->testStart(0);
  GradeTest::start();
  auto* test = ownRestaurant()->mode<GradeTest>();
  // Fifteen scores of 30 add 450 in all.
  for (int i = 0; i < 15; ++i) test->addScore(30);
  for (const int frame : {0, 1, 2, rules::TEST_FRAMES}) {
    test->frameCnt = frame;
    // Four quarters make up the full test time, and the last pass also sets the final frame count,
    // so time and frames run out together.
    engine::host().clock().advance(rules::TEST_SECONDS / 4);
    engine::host().step();
  }
}

void askForGrade() {
  needsGrade(rules::Tier::CRYSTAL,
             "아기 고래를 사려면\n크리스탈 등급을 획득해야 합니다.\n\n현재 등급은 {}입니다.",
             "You need to get the crystal grade\nto buy the baby whale.\n\nYour current grade is {}.");
}

const Screens GRADE(Screens::RESTAURANT, {
                                             {"Grade", openGrade},
                                             {"GradeHelp", [] { openPopup<GradeHelp>(0); }},
                                             {"GradeTest", GradeTest::start},
                                             {"TestResult", endTest},
                                             {"needsGrade", askForGrade},
                                             {"Review", [] { openPopup<Review>(); }},
                                         });

}  // namespace
