#include "character/cashier/UpgradeCashier.h"

#include "common/Text.h"

namespace {

// By level.
constexpr const char* PAYMENT_TIME[] = {"6.0s", "5.5s", "5.0s", "4.5s", "4.0s", "3.5s", "3.0s"};
constexpr const char* FRIEND_TIP[] = {"500", "1,000", "1,500", "2,000", "2,500", "3,000", "3,500", "4,000"};

}  // namespace

void UpgradeCashier::drawSkills() {
  const auto draw = [&](int row, const char* caption, const auto& values, int level) {
    drawChange(row, caption, values[level], next() ? values[level + 1] : "");
  };
  const int level = who().upgradeLevel;
  draw(1, tr("계산 시간", "Payment time"), PAYMENT_TIME, level);
  // The season's clothes are worth a level.
  if (who().getFloor() == 0)
    draw(2, tr("친구들로부터 받는 팁", "Tip from friends"), FRIEND_TIP, level + isInSeason());
}
