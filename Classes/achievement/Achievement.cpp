/*
 * Shows the achievements of one floor as a list, with the claimable counts of both floors. The
 * list asks cellCount and makeRow for its rows, and both read the floor in m_floor, so that has to
 * be set before InitList fills the list. While the screen is open, process runs the rows and keeps
 * the title up to date.
 */
#include "achievement/Achievement.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "achievement/AchievementItemInfo.h"
#include "achievement/AchievementManager.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "shop/StatusBar.h"

namespace {

const AchievementManager& achievements() {
  return *m_kelpmoor->achievementManager;
}

}  // namespace

bool Achievement::init() {
  if (!read("ccb/achievement/achievement.ccbi",
            engine::Bindings()
                .selector("firstClicked", this, &Achievement::firstClicked)
                .selector("secondClicked", this, &Achievement::secondClicked)))
    return false;
  // Needs the layout that read has just loaded, as it looks up buttons and labels in it.
  InitList();
  return true;
}

void Achievement::closeClicked() {
  m_kelpmoor->achievementManager->drawBadge();
  close();
}

void Achievement::process() {
  for (AchievementItemInfo* row : rows<AchievementItemInfo>()) row->process();
  const std::pair claimable(achievements().checkCompletedFloor(0), achievements().checkCompletedFloor(1));
  // Stores the new counts and compares the old ones in one step: a change from (2, 0) to (1, 0)
  // draws the title once, not in every frame.
  if (std::exchange(m_claimable, claimable) != claimable) drawTitle();
}

int Achievement::cellCount(engine::ListView* /*list*/) {
  return static_cast<int>(achievements().getAchievements(m_floor).size());
}

engine::ListCell* Achievement::makeRow(int index) {
  return engine::create<AchievementItemInfo>(this, achievements().getAchievements(m_floor)[index], index);
}

void Achievement::floorClicked(int floor) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_floor = floor;
  InitList();
}

void Achievement::InitList() {
  // The button of the floor on show is disabled, the other one enabled.
  button("btn1st")->setEnabled(m_floor != 0);
  button("btn2nd")->setEnabled(m_floor != 1);
  const auto& all = achievements().getAchievements(m_floor);
  const auto claimable = std::ranges::find_if(all, [](const auto& info) { return info->isClaimable(); });
  // Passes on the first claimable row: with rows 4 and 7 claimable it is 4, with none it is 0.
  fillList(claimable == all.end() ? 0 : static_cast<int>(claimable - all.begin()));
  drawTitle();
}

void Achievement::drawTitle() const {
  const int stars = achievements().getTotalStar(m_floor);
  // The most stars the floor can give: ten achievements would make 10 * STARS.
  const auto most = achievements().getAchievements(m_floor).size() * AchievementInfo::STARS;
  label("labelTitle")
      ->setText(m_floor == 0 ? tr("1층 업적 ({}/{})", "1st Floor Achievements ({}/{})", stars, most)
                             : tr("2층 업적 ({}/{})", "2nd Floor Achievements ({}/{})", stars, most));
  // Both counts are drawn whichever floor shows, so that a claim waiting on the other one can be
  // seen.
  drawCount("sprNumber", achievements().checkCompletedFloor(0));
  drawCount("sprNumber2", achievements().checkCompletedFloor(1));
}
