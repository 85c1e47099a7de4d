#include "mission/Mission.h"

#include "Kelpmoor.h"
#include "common/Option.h"
#include "mission/MissionItemInfo.h"
#include "mission/MissionManager.h"
#include "shop/StatusBar.h"

bool Mission::init() {
  if (!read("ccb/achievement/mission.ccbi")) return false;
  m_missions = m_kelpmoor->missionManager->getOpenMissions();
  // From here on the player knows them; closing saves it.
  m_kelpmoor->option->mission = static_cast<int>(m_missions.size());
  fillList();
  return true;
}

void Mission::closeClicked() {
  m_kelpmoor->option->saveOption();
  if (StatusBar* bar = statusBar()) bar->drawCnt();
  close();
}

int Mission::cellCount(engine::ListView* /*list*/) {
  return static_cast<int>(m_missions.size());
}

engine::ListCell* Mission::makeRow(int index) {
  return engine::create<MissionItemInfo>(this, m_missions[index]);
}
