/*
 * Shows a club mission as a list, with a card about the mission on top and the members with their
 * scores below. An answer with the members passes through showAnswer, which brings the mission's
 * numbers up to date before the rows are shown. While the window is open, process watches the
 * mission's state and asks for the members again when it changes.
 */
#include "franchise/FrMissionDetail.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "common/Age.h"
#include "common/QtGraphics.h"
#include "common/Text.h"
#include "franchise/FrManager.h"
#include "franchise/FrMissionManager.h"
#include "franchise/FrUserItemInfo.h"
#include "network/Request.h"
#include "user/UserManager.h"

namespace {

// Any number without a case gets the text about street foods, so a new kind of mission needs its
// own case here.
std::string descriptionOf(int mission) {
  switch (mission) {
    case rules::CLEAN_UPS:
      return tr("1층 내 매장에서 청소를 한 횟수입니다.", "Clean up the trash on the 1st floor in my shop.");
    case rules::TAKEOUT_GUESTS:
      return tr("1층 테이크아웃 손님을 성공한 횟수입니다.", "Serve takeout customers on the 1st floor.");
    case rules::GRADE_SCORE:
      return tr("1층 등급 테스트 점수입니다. 테스트를 여러번 할 경우 최고 점수가 적용됩니다.",
                "Take the grade test on the 1st floor. If you take the test many times, the best score will "
                "be your score.");
    case rules::BIKE_DELIVERIES:
      return tr("오토바이 배달을 보낸 횟수입니다.", "Do the bike delivery.");
    case rules::BOAT_ORDERS:
      return tr("보트 선적 완료 횟수입니다.", "Complete the boat order.");
    case rules::STREET_PETS:
      return tr("길거리 동물들에게 먹이를 준 횟수입니다.", "Feed the street pets.");
    default:
      return tr("푸드 트럭에서 완판한 요리의 개수입니다.", "Sell street(truck) foods.");
  }
}

// The mission's card, above the members.
class MissionCard : public ListRow {
  // Shared by the diamonds and the target scores, so that both break their rows at the same place.
  static constexpr int inARow = 5;

 public:
  bool init(const FrMissionInfo& mission) {
    if (!read("ccb/franchise/frTopMissionItem.ccbi")) return false;
    label("labelMissionDesc")->setText(descriptionOf(mission.no));
    drawTargets(mission);
    constexpr int step = 36;
    for (int i = 0; i < mission.getLevel(); ++i) {
      // Columns repeat after five and rows go toward negative y: the eighth diamond, i = 7, lands
      // at x 72 and y -36.
      m_kelpmoor->qtGraphics->drawImage("franchise/diamond_s.png", static_cast<float>(step * (i % inARow)),
                                        static_cast<float>(-step * (i / inARow)), node("layerDiamonds"));
    }
    // The function gets its text and flag by value, so it doesn't need the mission when it is
    // called. Negative minutes mean that the end is still ahead, and a creTime of 0 that the
    // mission has never run, which leaves out the age.
    tellAge(label("labelMissionResult"), mission.endTime,
            [result = resultOf(mission), hasRun = mission.creTime != 0](const QtUtil& util, int minutes) {
              if (minutes < 0) return result + tr("\n진행중", "\nIn Progress");
              return hasRun ? result + "\n" + util.getMinutesAgo(minutes) : result;
            });
    return true;
  }

 private:
  // As many in a row as there are diamonds, beside their caption.
  void drawTargets(const FrMissionInfo& mission) {
    constexpr float gap = 15;
    std::string targets;
    for (int i = 0; i < rules::MISSION_LEVELS; ++i) {
      if (i > 0) targets += i % inARow == 0 ? " /\n" : " / ";
      targets += QtUtil::getDecimalFormat(mission.lv[i]);
    }
    const engine::Label* caption = label("labelDiamondScore");
    label("labelMissionScore")->setText(targets);
    // Measured from the caption, whose width differs between the languages: at x 100 and 80 wide,
    // it puts the scores at 195.
    label("labelMissionScore")->setX(caption->position().x + caption->size().width + gap);
    const bool isShown = mission.score > 0 || mission.inMission != 0;
    for (const char* name : {"labelDiamondScore", "labelMissionScore"}) label(name)->setVisible(isShown);
  }
  static std::string resultOf(const FrMissionInfo& mission) {
    std::string text = tr("점수: {}\n참여: {}", "Score: {}\nPlayer: {}", mission.score, mission.joinCnt);
    // Without a known number of members the text stays "12" instead of "12/0".
    if (mission.memberCnt >= 1) text += "/" + std::to_string(mission.memberCnt);
    return text;
  }
};

}  // namespace

bool FrMissionDetail::init(FrMissionInfo* mission) {
  m_mission = mission;
  m_isOver = mission->isOver();
  if (!read("ccb/franchise/frMissionDetail.ccbi")) return false;
  label("labelTitle")->setText(m_kelpmoor->isKorean() ? mission->title : mission->title2);
  return true;
}

// At its end the list of missions asks for the last score, and this one for what the members have added.
void FrMissionDetail::process() {
  const bool isOver = m_mission->isOver();
  // The exchange stores the new state and returns the old one, so the request goes out once per
  // change and not in every frame.
  if (std::exchange(m_isOver, isOver) != isOver) membersKnown();
}

void FrMissionDetail::membersKnown() {
  askServer(m_kelpmoor->frMissionManager->getMissionDetailList(m_mission->missionId), this,
            &FrMissionDetail::showAnswer, Wait::ASKING);
}

void FrMissionDetail::showAnswer() {
  const FrMissionManager& told = *m_kelpmoor->frMissionManager;
  m_mission->joinCnt = told.joinCnt;
  // They may have scored since the list of missions was read.
  int score = 0;
  for (const auto& member : told.userList) score += member->score;
  // The higher value wins: with 120 from the list of missions, a sum of 135 raises it, while a sum
  // of 110 leaves it at 120.
  m_mission->score = std::max(m_mission->score, score);
  // Comes last, as the card and the members' bonuses are worked out from the joinCnt and score set
  // above.
  showParticipants(told.userList);
}

engine::ListCell* FrMissionDetail::makeRow(int index) {
  // The card takes row 0 and moves the members down by one, so row 3 shows the member at position
  // 2.
  if (index == 0) return engine::create<MissionCard>(*m_mission);
  FrUserInfo* member = listed().at(index - 1);
  return engine::create<FrUserItemInfo>(member, scoreOf(*member), true);
}

std::string FrMissionDetail::scoreOf(const FrUserInfo& member) const {
  if (m_mission->missionId == 0) return tr("기록 없음", "N/A");
  // Only for someone without points who came after the mission was created; a newcomer who has
  // scored gets their points shown like the others.
  if (member.score <= 0 && m_mission->creTime < member.creTime) return tr("(신입)", "(Newbie)");
  // The bonus depends on how many took part as well as on the member's score, so a new joinCnt can
  // change it while the score stays the same.
  const int bonus = FrManager::getBonus2(m_mission->no, member.score, m_mission->joinCnt);
  return tr("{}점", "{}pts.", member.score) +
         (bonus > 0 ? tr("\n보너스 보석 +{}", "\nbonus diamond +{}", bonus) : "");
}
