#include "franchise/FrUserItemInfo.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/Text.h"
#include "franchise/FrChangeRole.h"
#include "franchise/FrInfo.h"
#include "franchise/FrMissionManager.h"
#include "shop/Restaurant.h"
#include "user/UserManager.h"

namespace {

constexpr engine::Color OWN_CARD{124, 81, 56}, OWN_TEXT{255, 255, 32};

}  // namespace

bool FrUserItemInfo::init(FrUserInfo* member, const FrMissionInfo* mission) {
  m_member = member;
  if (!read("ccb/franchise/frUserItem.ccbi", member, VisitFrom::CLUB_MEMBERS,
            engine::Bindings().selector("roleClicked", this, &FrUserItemInfo::roleClicked)))
    return false;
  label("labelRole")
      ->setText(member->role == LEFT ? tr("탈퇴회원", "No member") : clubRoleName(member->role));
  button("btnRole")->setVisible(mayChange());
  // From a friend's restaurant the player goes nowhere else.
  if (!shownRestaurant()->isOwn) node("layerVisit")->setVisible(false);
  if (member->userId == m_kelpmoor->userManager->userInfo->userId) {
    node("sprCard")->setColor(OWN_CARD);
    for (const char* text : {"labelNickname", "labelShopname", "labelRole", "labelScore"})
      label(text)->setColor(OWN_TEXT);
  }
  if (mission) {
    drawScore(*mission);
  } else {
    drawPlace(member->index + 1);
  }
  if (member->status != FrUserInfo::NORMAL) {
    button("btnVisit")->setVisible(false);
    label("labelVisit")->setText(tr("계정삭제", "Deleted"));
  }
  return true;
}

// A Co-CEO changes plain members, the CEO everybody else.
bool FrUserItemInfo::mayChange() const {
  const UserManager& users = *m_kelpmoor->userManager;
  const FrInfo& club = *users.frInfo;
  if (!shownRestaurant()->isOwn || club.frId == 0 || m_member->frId != club.frId || m_member->role == LEFT)
    return false;
  if (m_member->userId == users.userInfo->userId) return false;
  return club.role == CEO || (club.role == CO_CEO && m_member->role == MEMBER);
}

void FrUserItemInfo::drawPlace(int place) const {
  m_kelpmoor->qtGraphics->drawNumber(1, engine::Align::Center, 0, 0, place, node("layerPlace"),
                                     QtGraphics::NumberFormat{.scale = 0.9F, .maxWidth = 64});
}

void FrUserItemInfo::drawScore(const FrMissionInfo& mission) const {
  std::string text = tr("기록 없음", "N/A");
  if (mission.missionId != 0) text = tr("{}점", "{}pts.", m_member->score);
  if (mission.missionId != 0 && m_member->score > 0) {
    const int bonus = rules::missionBonus(mission.no, m_member->score, mission.joinCnt);
    if (bonus > 0) text += tr("\n보너스 보석 +{}", "\nbonus diamond +{}", bonus);
    drawPlace(m_member->rank);
  } else if (mission.missionId != 0 && mission.creTime < m_member->creTime) {
    text = tr("(신입)", "(Newbie)");
  }
  label("labelScore")->setText(text);
}

void FrUserItemInfo::roleClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (isTapped(sender, event)) openPopup<FrChangeRole>(*m_member);
}
