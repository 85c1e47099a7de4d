/*
 * Offers the start of a sales mission and says why it can't be started. process keeps the button
 * and its explanation in step with the player's role and the club's size. Starting goes from the
 * choice of a time to the server, and then on to the page of the running mission. When the page
 * has grown old, it closes itself and lets openSalesMission choose again.
 */
#include "franchise/FrWarStart.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "franchise/FrManager.h"
#include "franchise/FrMissionStart.h"
#include "franchise/FrWar.h"
#include "franchise/FrWarList.h"
#include "network/Request.h"
#include "user/UserManager.h"

bool FrWarStart::init() {
  if (!read("ccb/franchise/frWarStart.ccbi",
            engine::Bindings()
                .selector("startClicked", this, &FrWarStart::startClicked)
                .selector("prevMissionClicked", this, &FrWarStart::prevMissionClicked)
                .selector("infoClicked", this, &FrWarStart::infoClicked)))
    return false;
  const UserManager& users = *m_kelpmoor->userManager;
  users.frInfo->drawIcon(sprite("sprIconBg"), sprite("sprIcon"));
  // A warId of 0 means that there is no mission on record to look back at.
  node("layerPrevMission")->setVisible(users.frWarInfo->warId != 0);
  // Sets the button and the text before the page is first seen.
  process();
  return true;
}

// Members come and go, and get other roles.
void FrWarStart::process() {
  // The player reads first why it was refused.
  if (m_isOld && !m_kelpmoor->isSpinnerEnabled() && openPopups().back() == this) {
    // Close first, so that the page opened after the fresh answer doesn't lie over this one.
    closeClicked();
    return openSalesMission();
  }
  const UserManager& users = *m_kelpmoor->userManager;
  const int needed = player().warMemberCnt;
  const bool isOfficer = users.frInfo->isOfficer();
  const bool isBig = users.frInfo->memberCnt >= needed;
  // The text below follows the same two conditions, with the role first. If 5 members are needed
  // and there are 4, an officer reads about the number, while an ordinary member reads about the
  // role.
  button("btnStart")->setEnabled(isOfficer && isBig);
  label("labelDesc")
      ->setText(!isOfficer ? tr("대표 또는 부대표가 미션을 시작할 수 있습니다.",
                                "CEO or Co-CEO can start the mission.")
                : isBig    ? tr("미션을 시작하세요.", "Start the mission.")
                        : tr("프랜차이즈 멤버가 {}명 이상이어야 미션을 시작 할 수 있습니다.",
                             "Franchise must have at least {} member{s} to start the mission.", needed));
}

void FrWarStart::startClicked() {
  openPopup<FrMissionStart>(FrMissionStart::SALES_MISSION,
                            engine::Callback<int>(this, &FrWarStart::startWar));
}

void FrWarStart::startWar(int missionTime) {
  askServer(m_kelpmoor->frManager->startWar(missionTime), this, &FrWarStart::onStartWarCompleted);
}

void FrWarStart::onStartWarCompleted() {
  // The mission runs now, so this page makes way before the next one opens.
  close();
  openPopup<FrWar>();
}

void FrWarStart::prevMissionClicked() {
  openPopup<FrWarList>();
}

void FrWarStart::infoClicked() {
  m_kelpmoor->qtUtil->openFranchiseSalesMissionHelp();
}
