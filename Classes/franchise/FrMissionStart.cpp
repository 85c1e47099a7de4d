/*
 * Asks how long a mission is to run and hands the choice to a callback. The choice is an index, 0
 * or 1, that picks the text of a box, the tick and the description alike. The popup sends nothing
 * itself: confirmClicked passes the index on, and the caller makes the request.
 */
#include "franchise/FrMissionStart.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "rules/Clubs.h"

namespace {

std::string duration(FrMissionStart::Kind kind, int missionTime) {
  if (kind == FrMissionStart::MISSION)
    return m_kelpmoor->qtUtil->getRemainTime4(rules::MISSION_TIMES[missionTime]);
  // The sales durations are written out here, so a change to rules::SALES_MISSION_TIMES has to be
  // repeated in these texts.
  return missionTime == 0 ? tr("3일", "3 days") : tr("2일 23시간 55분", "2 days 23 hours 55 minutes");
}

}  // namespace

bool FrMissionStart::init(Kind kind, engine::Callback<int> chosen) {
  // Has to come before drawDesc, which words the question by m_kind.
  m_kind = kind;
  m_chosen = chosen;
  if (!read("ccb/franchise/frMissionStart.ccbi",
            engine::Bindings()
                .selector("checkClicked", this, &FrMissionStart::checkClicked)
                .selector("confirmClicked", this, &FrMissionStart::confirmClicked)))
    return false;
  label("labelCheck1")->setText(duration(kind, 0));
  label("labelCheck2")->setText(duration(kind, 1));
  drawDesc();
  return true;
}

void FrMissionStart::drawDesc() const {
  const std::string time = duration(m_kind, m_missionTime);
  label("labelDesc")
      ->setText(
          m_kind == MISSION
              ? tr("미션은 {} 동안 진행되며\n미션을 시작한 후에 가입한 회원은\n미션에 참여하지 "
                   "못합니다.\n\n미션을 "
                   "시작하시겠어요?",
                   "The mission lasts for {} and the members who will join after starting the mission cannot "
                   "participate in the mission.\n\nDo you want to start the mission?",
                   time)
              : tr("세일즈 미션은 {} 동안 진행되며\n미션을 시작한 후에 가입한 회원은\n미션에 참여하지 "
                   "못합니다.\n\n미션을 시작하시겠어요?",
                   "The sales mission lasts for {} and the members who will join after starting the mission "
                   "cannot participate in the mission.\n\nDo you want to start the mission?",
                   time));
  node("sprCheck1")->setVisible(m_missionTime == 0);
  node("sprCheck2")->setVisible(m_missionTime == 1);
}

// A tap on either box moves the tick to the other one.
void FrMissionStart::checkClicked() {
  // Swaps 0 and 1: 1 - 0 = 1 and 1 - 1 = 0. This works for exactly two durations; a third would
  // need to know which box was tapped.
  m_missionTime = 1 - m_missionTime;
  drawDesc();
}

void FrMissionStart::confirmClicked() {
  close();
  m_chosen(m_missionTime);
}
