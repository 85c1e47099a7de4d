/*
 * Checks whether the restaurant has reached a tier and, if not, offers the way to the grade test.
 * Agreeing closes the open windows, ends furnishing, goes down from the cafe and opens the grade
 * window, in that order.
 */
#include "grade/GradeQuestion.h"

#include "Kelpmoor.h"
#include "cafe/Stair.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/Furnishing.h"
#include "grade/Grade.h"
#include "shop/CatalogueRecords.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"

namespace {

void goToTest() {
  ownFloor()->thing<Stair>()->goDown();  // the cafe has a grade of its own
  openGrade();
}

// A test needs the restaurant, so what the player was doing ends.
class TestAnswer : public engine::Object, public IQtPopup {
 public:
  void confirmClicked(engine::Object*, engine::ButtonEvent) override {
    // Closing a window changes the list of open ones and may take others with it, so the loop runs
    // over a copy of weak references, latest first.
    const std::vector<engine::Weak<Popup>> latestFirst(openPopups().rbegin(), openPopups().rend());
    for (const auto& popup : latestFirst) {
      if (popup) popup->closeClicked();
    }
    // Furnishing has to end first, so goToTest is handed over to follow it.
    if (auto* furnishing = ownRestaurant()->mode<Furnishing>()) return furnishing->endFor(goToTest);
    goToTest();
  }
  void cancelClicked(engine::Object*, engine::ButtonEvent) override {}
};

}  // namespace

bool hasGrade(rules::Tier tier) {
  return rules::isInTier(m_kelpmoor->shopInfoManager->getGrade(), tier);
}

bool needsGrade(rules::Tier tier, const char* korean, const char* english) {
  if (hasGrade(tier)) return false;
  const ShopInfoManager& catalogue = *m_kelpmoor->shopInfoManager;
  const int grade = catalogue.getGrade();
  const int tiersBelow = static_cast<int>(tier);
  // The tier's number is added to the first popup type, so those types must stay in the order of
  // the tiers.
  askAnswer(static_cast<QtPopupType>(POPUP_GRADE_TEST_1 + tiersBelow),
            tr(korean, english, catalogue.getGradeInfo(grade)->getName()), engine::make<TestAnswer>());
  return true;
}
