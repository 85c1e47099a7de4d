#include "grade/Grade.h"
#include "Kelpmoor.h"
#include "engine/Host.h"
#include "engine/system/Clock.h"
#include "grade/GradeHelp.h"
#include "grade/GradeQuestion.h"
#include "grade/GradeTest.h"
#include "grade/Review.h"
#include "grade/TestResult.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"

namespace {

void openResult() {
  auto* test = engine::create<GradeTest>();
  for (int i = 0; i < 15; ++i) test->addScore(30);
  test->frameCnt = 3600;
  m_kelpmoor->userManager->testStart(0);
  engine::host().clock().advance(180);
  openPopup<TestResult>(test);
}

void askForGrade() {
  needsGrade(Tier::CRYSTAL, "아기 고래를 사려면\n크리스탈 등급을 획득해야 합니다.\n\n현재 등급은 {} 입니다.",
             "You need to get the crystal grade\nto buy the baby whale.\n\nYour current grade is {}.");
}

const Screens GRADE(Screens::RESTAURANT, {
                                             {"Grade", openGrade},
                                             {"GradeHelp", [] { openPopup<GradeHelp>(nullptr, 0); }},
                                             {"GradeTest", GradeTest::start},
                                             {"TestResult", openResult},
                                             {"needsGrade", askForGrade},
                                             {"Review", [] { openPopup<Review>(); }},
                                         });

}  // namespace
