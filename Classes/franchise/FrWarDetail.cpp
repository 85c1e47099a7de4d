/*
 * Lists what each club member sold in one sales mission. The current mission comes from the
 * player's own records, a past one is first asked of the server, and both ways meet in showAnswer.
 * That sets m_war before it hands over the members, because the text of each row is worked out
 * against the mission's start.
 */
#include "franchise/FrWarDetail.h"

#include "Kelpmoor.h"
#include "common/Age.h"
#include "common/Text.h"
#include "franchise/FrManager.h"
#include "franchise/FrUserItemInfo.h"
#include "network/Request.h"
#include "user/UserManager.h"

bool FrWarDetail::init(int warId) {
  m_warId = warId;
  return read("ccb/franchise/frWarDetail.ccbi");
}

void FrWarDetail::membersKnown() {
  if (m_warId == CURRENT) return showAnswer();
  askServer(m_kelpmoor->frManager->getWarInfo(m_warId, true), this, &FrWarDetail::showAnswer, Wait::ASKING);
}

void FrWarDetail::showAnswer() {
  const UserManager& users = *m_kelpmoor->userManager;
  m_war = m_warId == CURRENT ? users.frWarInfo : m_kelpmoor->frManager->warInfo;
  tellAge(label("labelTitle"), m_war->endTime, [](const QtUtil& util, int minutes) {
    // Negative minutes mean that the end still lies ahead.
    return minutes < 0
               ? tr("프랜차이즈 요리 판매 미션이 진행중입니다.", "Franchise sales mission is in progress.")
               : tr("프랜차이즈 요리 판매 미션이 종료되었습니다.\n({})",
                    "Franchise sales mission ended.\n({})", util.getMinutesAgo(minutes));
  });
  showParticipants({m_war->detailList.begin(), m_war->detailList.end()});
}

void FrWarDetail::warChanged() {
  // m_war is null until the first showAnswer, and that one reads the newest record anyway.
  if (m_warId == CURRENT && m_war) showAnswer();
}

engine::ListCell* FrWarDetail::makeRow(int index) {
  FrUserInfo* member = listed().at(index);
  return engine::create<FrUserItemInfo>(member, salesOf(*member), false);
}

std::string FrWarDetail::salesOf(const FrUserInfo& member) const {
  const bool joinedLater = member.creTime > m_war->startTime;
  // Joining after the start with nothing sold makes a newbie. With 5 sold, the same member gets
  // "Sales: 5" and a second line saying they re-joined.
  if (joinedLater && member.score == 0) return tr("(신입)", "(Newbie)");
  return tr("판매량: {}", "Sales: {}", member.score) + (joinedLater ? tr("\n(재가입)", "\n(re-joined)") : "");
}
