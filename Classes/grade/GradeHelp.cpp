/*
 * Explains the tiers of grades for one floor, with a badge and the needed score for each. It also
 * carries the tutorial's step about grades: init() reports to the tutorial, taught() points at the
 * confirm button, and closing finishes the step.
 */
#include "grade/GradeHelp.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/Text.h"
#include "grade/GradeMark.h"
#include "rules/Grades.h"
#include "shop/CatalogueRecords.h"
#include "shop/ShopInfoManager.h"
#include "tutorial/TutorialManager.h"

bool GradeHelp::init(int floor) {
  if (!read("ccb/grade/gradeInfo.ccbi")) return false;
  node("layerOpen")->setVisible(floor == 0);
  node("layerOpen2")->setVisible(floor == 1);
  if (floor == 1) label("labelTitle")->setText(tr("디저트 카페 등급", "Dessert Cafe Grade"));
  for (int tier = 0; tier < rules::TIERS; ++tier) {
    const int first = rules::firstGradeOf(static_cast<rules::Tier>(tier));
    // The tiers stand side by side, 130 apart: 280, 410, 540 and so on.
    const int x = 280 + 130 * tier;
    const GradeInfo* grade = m_kelpmoor->shopInfoManager->getGradeInfo(first);
    // The catalogue may know fewer grades than there are tiers; the row of badges ends at the
    // first one missing.
    if (!grade) break;
    auto* badge = engine::create<GradeMark>(first, false);
    badge->setPosition(static_cast<float>(x), 460);
    node("layerNumber")->addChild(badge);
    m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Center, x, 320, grade->score,
                                       node("layerNumber"));
  }
  TutorialManager& tutorial = *m_kelpmoor->tutorialManager;
  if (tutorial.checkTutorial(rules::SEE_GRADES)) tutorial.tutorialComplete(rules::ASK_FOR_FRIENDSHIP);
  return true;
}

HandPlace GradeHelp::taught() {
  return m_kelpmoor->tutorialManager->checkTutorial(rules::SEE_GRADES) ? button("btnConfirm") : nullptr;
}

// The player knows now what grades are for.
void GradeHelp::closeClicked() {
  // The step ends on closing and not on opening, so the hand can point at the button until then.
  m_kelpmoor->tutorialManager->stepDone(rules::SEE_GRADES);
  close();
}
