/*
 * Shows the grade of one floor and leads to the test that can raise it. init() fixes the floor,
 * and drawInfo() can then run again whenever the offers change. startClicked() warns about a floor
 * on which a test would sell nothing, but leaves the choice to the player. Whichever way is taken,
 * startTest() asks the server, and the test begins once that has agreed.
 */
#include "grade/Grade.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/FoodTable.h"
#include "grade/GradeHelp.h"
#include "grade/GradeTest.h"
#include "grade/Scores.h"
#include "network/Request.h"
#include "shop/CatalogueRecords.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "tutorial/TutorialManager.h"
#include "user/UserManager.h"

void openGrade() {
  if (!ownRestaurant()->isBusy()) openPopup<Grade>();
}

bool Grade::init() {
  if (!read("ccb/grade/gradeMain.ccbi", engine::Bindings()
                                            .selector("startClicked", this, &Grade::startClicked)
                                            .selector("infoClicked", this, &Grade::infoClicked)))
    return false;
  // The floor has to be known before drawInfo(), and it stays the same while the window is open,
  // so the test runs on the floor whose grade is shown.
  m_floor = ownRestaurant()->shownFloor;
  drawInfo();
  return true;
}

void Grade::drawInfo() const {
  const ShopInfoManager& catalogue = *m_kelpmoor->shopInfoManager;
  const int grade = catalogue.getGrade(scoresOf(m_floor).best);
  // This is null at the highest grade. The required score is then left out, and a text takes the
  // place of the next grade's name.
  const GradeInfo* next = catalogue.getGradeInfo(grade + 1);

  const char* name = catalogue.getGradeInfo(grade)->getName();
  label("labelTitle")
      ->setText(m_floor == 1 ? tr("디저트 카페 등급 ({})", "Dessert Cafe Grade ({})", name)
                             : tr("매장 등급 ({})", "Restaurant Grade ({})", name));
  label("labelNextGrade")
      ->setText(next ? next->getName() : tr("최고 등급입니다.", "You are at the maximum grade."));
  // drawInfo() also runs while the window is open, so the old numbers must go before the new ones
  // are drawn.
  node("layerNumber")->removeAllChildren();
  drawScores(m_floor, next ? std::optional(next->score) : std::nullopt);
  label("labelRequired")->setVisible(next);
  drawBadge(grade);
}

HandPlace Grade::taught() {
  return m_kelpmoor->tutorialManager->checkTutorial(rules::SEE_GRADES) ? button("btnInfo") : nullptr;
}

void Grade::infoClicked() {
  openPopup<GradeHelp>(m_floor);
}

// --- The test ---

void Grade::startClicked() {
  // The restaurant is checked again, although openGrade() did so, because it may have become busy
  // since.
  if (m_kelpmoor->tutorialManager->refuses() || ownRestaurant()->isBusy()) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  const Shop& floor = *ownFloor(m_floor);
  const bool hasDishes =
      std::ranges::any_of(floor.foodTableList, [](const auto& table) { return table->food; });
  // Missing chairs are asked about first, and a single question appears even if the food tables
  // are empty too.
  if (floor.getValidChairCnt() == 0) {
    askPlayer(
        tr("손님이 앉을 수 있는 의자가 없어서\n아무도 먹을 수 없습니다.\n\n그래도 테스트를 시작하시겠어요?",
           "No guest can sit down,\nso nobody will eat.\n\nStart the test all the same?"),
        this, &Grade::startTest);
  } else if (!hasDishes) {
    askPlayer(tr("요리 진열대가 비어 있어서\n팔 요리가 없습니다.\n\n그래도 테스트를 시작하시겠어요?",
                 "The food tables are empty,\nso there is nothing to sell.\n\nStart the test all the same?"),
              this, &Grade::startTest);
  } else {
    startTest();
  }
}

// After a refusal the player can go on without a test.
void Grade::startTest() {
  askServer(m_kelpmoor->userManager->testStart(m_floor), this, &Grade::testStartCompleted, Wait::ASKING);
}

void Grade::testStartCompleted() {
  // The window closes before the test starts, so it doesn't lie over it.
  closeClicked();
  GradeTest::start();
}
