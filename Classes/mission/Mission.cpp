/*
 * Lists the open missions and hands fillList the place of the first one that can be claimed. The
 * rows come from a list taken at the opening, so a claimed mission keeps its row and the indices
 * stay valid until lookAgain fetches the missions anew. Closing brings the status bar's counters
 * up to date.
 */
#include "mission/Mission.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/Option.h"
#include "mission/MissionItemInfo.h"
#include "mission/MissionManager.h"
#include "shop/StatusBar.h"

bool Mission::init() {
  if (!read("ccb/achievement/mission.ccbi")) return false;
  m_missions = m_kelpmoor->missionManager->getOpenMissions();
  // From here on the player knows them, also if the game begins anew before they close the list.
  m_kelpmoor->option->mission = static_cast<int>(m_missions.size());
  m_kelpmoor->option->saveOption();
  const auto claimable = std::ranges::find_if(
      m_missions, [](const auto& mission) { return m_kelpmoor->missionManager->checkCompleted(mission); });
  // If the third mission is the first to be claimable this is 2; if none is, 0.
  fillList(claimable == m_missions.end() ? 0 : static_cast<int>(claimable - m_missions.begin()));
  return true;
}

void Mission::closeClicked() {
  if (StatusBar* bar = statusBar()) bar->drawCnt();
  close();
}

void Mission::lookAgain() {
  m_missions = m_kelpmoor->missionManager->getOpenMissions();
  refreshList();
}

void Mission::drawClaims() const {
  for (const MissionItemInfo* row : rows<MissionItemInfo>()) row->drawClaim();
}

int Mission::cellCount(engine::ListView* /*list*/) {
  return static_cast<int>(m_missions.size());
}

engine::ListCell* Mission::makeRow(int index) {
  return engine::create<MissionItemInfo>(this, m_missions[index]);
}
