/*
 * Fills the help popup of the weekly contests for one floor at a time. Opening it and clicking a
 * tab both end in showFloor, which changes the chosen tab, the layer, the title and the prize list
 * together, so that they agree.
 */
#include "social/RankingHelp.h"

#include "common/Text.h"
#include "rules/Contests.h"

namespace {

// Floor 0 is paid in gold, any other value in diamonds. The binding takes the parts of
// CONTEST_PRIZES by position, so their order there matters.
std::string prizesOf(int floor) {
  const auto& [first, second, third, others] = rules::CONTEST_PRIZES;
  if (floor == 0) {
    return tr("1등: {} 골드\n2등: {} 골드\n3등: {} 골드\n4등~{}등: {} 골드",
              "1st: {} Gold\n2nd: {} Gold\n3rd: {} Gold\n4th~{}th: {} Gold", first.gold, second.gold,
              third.gold, others.lastPlace, others.gold);
  }
  return tr("1등: 보석 {}개\n2등: 보석 {}개\n3등: 보석 {}개\n4등~{}등: 보석 {}개",
            "1st: {} Diamond{s}\n2nd: {} Diamond{s}\n3rd: {} Diamond{s}\n4th~{}th: {} Diamond{s}",
            first.diamonds, second.diamonds, third.diamonds, others.lastPlace, others.diamonds);
}

}  // namespace

bool RankingHelp::init(int floor) {
  if (!read("ccb/social/rankingInfo.ccbi")) return false;
  m_floors = engine::make<Tabs>(std::vector{button("btnFloor1"), button("btnFloor2")},
                                engine::Callback<int>(this, &RankingHelp::showFloor));
  // The tabs must exist by now, as showFloor chooses one of them.
  showFloor(floor);
  return true;
}

void RankingHelp::showFloor(int floor) {
  m_floors->choose(floor);
  node("layerFloor1")->setVisible(floor == 0);
  node("layerFloor2")->setVisible(floor == 1);
  label("labelTitle")
      ->setText(floor == 0 ? tr("1층 주간 랭킹", "1st Floor Weekly Ranking")
                           : tr("2층 주간 랭킹", "2nd Floor Weekly Ranking"));
  label("labelRewards")->setText(prizesOf(floor));
}
