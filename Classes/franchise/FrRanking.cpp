/*
 * Shows the club rankings, one tab by level and one for each mission. A ranking is asked for when
 * its tab is first chosen and then kept in m_rankings; an unset entry means it hasn't been
 * fetched. The row count and the rows both follow the chosen tab, so that has to be set before the
 * list is filled.
 */
#include "franchise/FrRanking.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "franchise/FrItemInfo.h"
#include "franchise/FrManager.h"
#include "franchise/FrMissionManager.h"
#include "franchise/FrSearch.h"
#include "network/Request.h"

namespace {

// Above a mission's ranking: which one it is.
class MissionHead : public ListRow {
 public:
  bool init(int mission) {
    if (!read("ccb/franchise/frTopMissionItem2.ccbi")) return false;
    // The number must exist in the mission table, as the pointer is followed without a check.
    const FrMissionInfo& info = *m_kelpmoor->frMissionManager->getMissionInfo(mission);
    label("labelMissionTitle")->setText(m_kelpmoor->isKorean() ? info.title : info.title2);
    return true;
  }
};

}  // namespace

bool FrRanking::init() {
  if (!read("ccb/franchise/frRanking.ccbi", engine::Bindings()
                                                .selector("homeClicked", this, &FrRanking::homeClicked)
                                                .selector("searchClicked", this, &FrRanking::searchClicked)
                                                .selector("infoClicked", this, &FrRanking::infoClicked)))
    return false;
  // A button's place here is its tab's number: btnLevel is 0 and btnMission1 is 1.
  std::vector<engine::Button*> buttons{button("btnLevel")};
  for (int mission = 1; mission < TABS; ++mission)
    buttons.push_back(button("btnMission" + std::to_string(mission)));
  m_tabs = engine::make<Tabs>(buttons, engine::Callback<int>(this, &FrRanking::categoryClicked));
  return true;
}

void FrRanking::show(engine::Node* over) {
  ListScreen::show(over);
  categoryClicked(LEVEL);
}

void FrRanking::categoryClicked(int tab) {
  m_tabs->choose(tab);
  // Filled before the answer, so the rows of the previous tab disappear at once; a ranking not yet
  // fetched shows as an empty list.
  fillList();
  if (!m_rankings.at(tab))
    askServer(m_kelpmoor->frManager->getFrRankingList(tab), this, &FrRanking::showAnswer, Wait::ASKING);
}

// Nothing else can be pressed until then, so it is the tab that asked.
void FrRanking::showAnswer() {
  m_rankings.at(m_tabs->chosen()) = m_kelpmoor->frManager->rankingList;
  fillList();
}

void FrRanking::lookAgain() {
  askServer(m_kelpmoor->frManager->getFrRankingList(m_tabs->chosen()), this, &FrRanking::onRankedAgain,
            Wait::ASKING);
}

void FrRanking::onRankedAgain() {
  // The other tabs are dropped as well, so they are asked for anew when next chosen.
  m_rankings = {};
  m_rankings.at(m_tabs->chosen()) = m_kelpmoor->frManager->rankingList;
  refreshList();
}

const FrRanking::Clubs& FrRanking::clubs() const {
  static const Clubs none;
  const auto& asked = m_rankings.at(m_tabs->chosen());
  return asked ? *asked : none;
}

int FrRanking::cellCount(engine::ListView* /*list*/) {
  // The head is counted only once the ranking is there: 20 clubs make 21 rows, but an unanswered
  // tab has none.
  return static_cast<int>(clubs().size()) + (hasHead() && m_rankings.at(m_tabs->chosen()) ? 1 : 0);
}

engine::ListCell* FrRanking::makeRow(int index) {
  // Tab 0 is the level ranking, so tab 1 stands for mission 0.
  if (hasHead() && index == 0) return engine::create<MissionHead>(m_tabs->chosen() - 1);
  // Below a head the clubs are shifted by one: row 1 shows club 0.
  FrInfo* club = clubs().at(index - (hasHead() ? 1 : 0));
  return engine::create<FrItemInfo>(club, club->rank, hasHead() ? FrItemInfo::SCORE : FrItemInfo::LEVEL);
}

void FrRanking::homeClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  close();
  openOwnClub();
}

void FrRanking::searchClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  close();
  openPopup<FrSearch>();
}

void FrRanking::infoClicked() {
  m_kelpmoor->qtUtil->openFranchiseHelp();
}
