#include "grade/GradeQuestion.h"

#include "Kelpmoor.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "grade/Grade.h"
#include "shop/CatalogueRecords.h"
#include "shop/ShopInfoManager.h"

namespace {

constexpr int GRADES_IN_TIER = 5;

// A test needs the restaurant, so what the player was doing ends.
class TestAnswer : public engine::Object, public IQtPopup {
 public:
  void confirmClicked(engine::Object*, engine::ButtonEvent) override {
    const std::vector<engine::Weak<Popup>> latestFirst(openPopups().rbegin(), openPopups().rend());
    for (const auto& popup : latestFirst) {
      if (popup) popup->closeClicked();
    }
    openGrade();
  }
  void cancelClicked(engine::Object*, engine::ButtonEvent) override {}
};

}  // namespace

bool hasGrade(Tier tier) {
  return m_kelpmoor->shopInfoManager->getGrade() > static_cast<int>(tier) * GRADES_IN_TIER;
}

bool needsGrade(Tier tier, const char* korean, const char* english) {
  if (hasGrade(tier)) return false;
  const ShopInfoManager& catalogue = *m_kelpmoor->shopInfoManager;
  const int grade = catalogue.getGrade();
  const int tiersBelow = static_cast<int>(tier);
  askAnswer(static_cast<QtPopupType>(POPUP_GRADE_TEST_1 + tiersBelow),
            tr(korean, english, catalogue.getGradeInfo(grade)->getName()), engine::make<TestAnswer>());
  return true;
}
