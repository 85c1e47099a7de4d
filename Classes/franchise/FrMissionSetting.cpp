/*
 * Lets the player switch the automatic start of missions or sales missions on or off. The tick
 * changes a copy in the popup; the club's own value changes only in onSettingCompleted, after the
 * request. The kind given to init decides which club field and which request are used.
 */
#include "franchise/FrMissionSetting.h"

#include "Kelpmoor.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "franchise/FrInfo.h"
#include "franchise/FrMissionManager.h"
#include "network/Request.h"
#include "user/UserManager.h"

bool FrMissionSetting::init(Kind kind) {
  m_kind = kind;
  if (!read("ccb/franchise/frMissionSetting.ccbi",
            engine::Bindings()
                .selector("check3Clicked", this, &FrMissionSetting::check3Clicked)
                .selector("confirmClicked", this, &FrMissionSetting::confirmClicked)))
    return false;
  // Needs m_kind to be set, since setting() chooses the field by it.
  m_autoStart = setting() != 0;
  node("sprCheck3")->setVisible(m_autoStart);
  node("labelDesc2")->setVisible(kind == MISSIONS);
  node("labelDesc3")->setVisible(kind == SALES_MISSIONS);
  return true;
}

// Returns a reference so that the same choice of field serves for reading and for writing.
int& FrMissionSetting::setting() const {
  FrInfo& club = *m_kelpmoor->userManager->frInfo;
  return m_kind == MISSIONS ? club.autoStart : club.autoStart2;
}

void FrMissionSetting::check3Clicked() {
  m_autoStart = !m_autoStart;
  node("sprCheck3")->setVisible(m_autoStart);
}

void FrMissionSetting::confirmClicked() {
  close();
  // Ticking twice brings back the old value, and then there is nothing to send.
  if (m_autoStart == (setting() != 0)) return;
  FrMissionManager& server = *m_kelpmoor->frMissionManager;
  askServer(m_kind == MISSIONS ? server.missionSetting(m_autoStart) : server.warSetting(m_autoStart), this,
            &FrMissionSetting::onSettingCompleted);
}

void FrMissionSetting::onSettingCompleted() {
  setting() = m_autoStart ? 1 : 0;
  tell(m_autoStart
           ? tr("프랜차이즈 미션 자동 시작을 설정했습니다.", "Franchise autostart option has turned on.")
           : tr("프랜차이즈 미션 자동 시작을 해제했습니다.", "Franchise autostart option has turned off."));
}
