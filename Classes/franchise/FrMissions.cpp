/*
 * Lists the club's missions and keeps the list up to date while it is open. Showing it asks the
 * server for the runs, and showAnswer then builds or refreshes the rows from FrMissionManager.
 * process runs the rows' timers and asks again when a mission has ended.
 */
#include "franchise/FrMissions.h"

#include <utility>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "franchise/FrInfo.h"
#include "franchise/FrMissionItem.h"
#include "franchise/FrMissionManager.h"
#include "franchise/FrMissionSetting.h"
#include "network/Request.h"
#include "user/UserManager.h"

namespace {

FrMissionManager& server() {
  return *m_kelpmoor->frMissionManager;
}

}  // namespace

bool FrMissions::init() {
  if (!read("ccb/franchise/frMissions.ccbi",
            engine::Bindings().selector("missionSettingClicked", this, &FrMissions::missionSettingClicked)))
    return false;
  drawSetting();
  return true;
}

// The CEO can hand over in a mission's list of members, which opens over this one.
void FrMissions::drawSetting() const {
  node("layerMissionSetting")->setVisible(m_kelpmoor->userManager->frInfo->role == CEO);
}

void FrMissions::show(engine::Node* over) {
  ListScreen::show(over);
  refreshMission();
}

void FrMissions::refreshMission() {
  askServer(server().getMissionList(), this, &FrMissions::showAnswer, Wait::ASKING);
}

void FrMissions::showAnswer() {
  if (m_isAnew) {
    refreshList();
  } else {
    const FrMissionInfo* latest = server().getLatestMission();
    // The first time, the list opens at the running or latest mission; later answers refresh it
    // without moving.
    fillList(latest ? latest->no : 0);
  }
  m_isAnew = true;
}

int FrMissions::cellCount(engine::ListView* /*list*/) {
  return static_cast<int>(server().missionList().size());
}

engine::ListCell* FrMissions::makeRow(int index) {
  // A row's index is also its mission's number.
  return engine::create<FrMissionItem>(server().getMissionInfo(index));
}

// When the running one ends, everything is asked for anew, also while its row is out of sight.
void FrMissions::process() {
  drawSetting();
  for (FrMissionItem* row : rows<FrMissionItem>()) row->process();
  const FrMissionInfo* latest = server().getLatestMission();
  const bool isOver = !latest || latest->isOver();
  // Asks only at the change from not over to over. With an end of 1000 that is the first frame
  // from 1001 on; later frames find m_isOver already true and send nothing.
  if (std::exchange(m_isOver, isOver) != isOver && isOver) refreshMission();
}

void FrMissions::missionSettingClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<FrMissionSetting>(FrMissionSetting::MISSIONS);
}
