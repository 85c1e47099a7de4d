/*
 * Fills the skill rows with a cashier's values now and at the next level, through one helper that
 * leaves the second value empty at the highest level.
 */
#include "character/cashier/UpgradeCashier.h"

#include "common/QtUtil.h"
#include "common/Text.h"
#include "rules/Friends.h"

namespace {

// By level.
constexpr const char* PAYMENT_TIME[] = {"6.0s", "5.5s", "5.0s", "4.5s", "4.0s", "3.5s", "3.0s"};

}  // namespace

void UpgradeCashier::drawSkills() {
  const auto draw = [&](int row, const char* caption, const auto& valueAt) {
    const int level = who().upgradeLevel;
    drawChange(row, caption, valueAt(level), next() ? valueAt(level + 1) : "");
  };
  draw(1, tr("계산 시간", "Payment time"), [](int level) { return std::string(PAYMENT_TIME[level]); });
  if (who().getFloor() != 0) return;
  // The seasonal extra goes into both values, so the change shown is the level's alone.
  const int more = isInSeason() ? rules::TIP_IN_SEASONAL_CLOTHES : 0;
  draw(2, tr("친구들로부터 받는 팁", "Tip from friends"),
       [more](int level) { return QtUtil::getDecimalFormat(rules::tipFromCashier(level) + more); });
}
