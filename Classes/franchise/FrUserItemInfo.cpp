/*
 * Draws one club member's row in two forms: with the place in the list of members, or with the
 * score and rank of a mission. Both init() overloads set m_member and then call read(), which
 * needs it and fills what they share: the role, the colour of the player's own row, and whether
 * visits and role changes are offered. A tap on the role opens FrChangeRole.
 */
#include "franchise/FrUserItemInfo.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/Text.h"
#include "franchise/FrChangeRole.h"
#include "franchise/FrHome.h"
#include "franchise/FrInfo.h"
#include "franchise/FrUserInfo.h"
#include "user/UserManager.h"

namespace {

std::string roleOf(const FrUserInfo& member) {
  // Tested before the role, so a deleted account reads as deleted whatever role it had.
  if (member.status != FrUserInfo::NORMAL) return tr("계정삭제", "Deleted");
  return member.role == LEFT ? tr("탈퇴회원", "No member") : clubRoleName(member.role);
}

}  // namespace

bool FrUserItemInfo::init(FrUserInfo* member) {
  m_member = member;
  if (!read()) return false;
  // index counts from 0, so the first member gets place 1.
  drawPlace(member->index + 1);
  return true;
}

bool FrUserItemInfo::init(FrUserInfo* member, const std::string& score, bool canVisit) {
  m_member = member;
  if (!read()) return false;
  label("labelScore")->setText(score);
  canVisit ? makeRoomForScore() : useRoomOfVisit();
  // Whoever has no score gets no place, even if the row came with a rank.
  if (member->score > 0) drawPlace(member->rank);
  return true;
}

// It stands where long names end, unless the screen is wide.
void FrUserItemInfo::makeRoomForScore() const {
  constexpr float scoreWidth = 170, fewest = 250;
  const engine::Size names = label("labelNickname")->size();
  label("labelNickname")->setSize({names.width - scoreWidth, names.height});
  // Names 500 wide shrink to 330, and the shop's name stays; names 400 wide shrink to 230, and it
  // is hidden.
  node("labelShopname")->setVisible(names.width - scoreWidth > fewest);
}

// The score and the role move into the place of the hidden visit layer. Each call moves them
// further, so it may run only once for a row.
void FrUserItemInfo::useRoomOfVisit() const {
  constexpr float visitWidth = 150;
  node("layerVisit")->setVisible(false);
  for (const char* name : {"labelScore", "btnRole", "labelRole"})
    node(name)->setX(node(name)->x() + visitWidth);
}

bool FrUserItemInfo::read() {
  if (!PlayerRow::read("ccb/franchise/frUserItem.ccbi", m_member, VisitFrom::CLUB_MEMBERS,
                       engine::Bindings().selector("roleClicked", this, &FrUserItemInfo::roleClicked)))
    return false;
  label("labelRole")->setText(roleOf(*m_member));
  button("btnRole")->setVisible(mayChange());
  // From a friend's restaurant the player goes nowhere else.
  if (m_kelpmoor->m_bVisiting || m_member->status != FrUserInfo::NORMAL)
    node("layerVisit")->setVisible(false);
  constexpr engine::Color yellow{255, 255, 32};
  if (m_member->userId == player().userId)
    highlight(yellow, {"labelNickname", "labelShopname", "labelRole", "labelScore"});
  return true;
}

// A Co-CEO changes plain members, the CEO everybody else, and both from the club's own page.
bool FrUserItemInfo::mayChange() const {
  const UserManager& users = *m_kelpmoor->userManager;
  const FrInfo& club = *users.frInfo;
  // During a visit that page waits at home.
  const bool isAtHome = !m_kelpmoor->m_bVisiting && openedPopup<FrHome>();
  // The test for 0 is needed because a player without a club would otherwise match a member whose
  // frId is 0 too.
  if (!isAtHome || club.frId == 0 || m_member->frId != club.frId || m_member->role == LEFT) return false;
  if (m_member->userId == player().userId) return false;
  return club.role == CEO || (club.role == CO_CEO && m_member->role == MEMBER);
}

void FrUserItemInfo::drawPlace(int place) const {
  m_kelpmoor->qtGraphics->drawNumber(NumberType::LARGE_WHITE, engine::Align::Center, 0, 0, place,
                                     node("layerPlace"),
                                     QtGraphics::NumberFormat{.scale = 0.9F, .maxWidth = 64});
}

void FrUserItemInfo::roleClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (isTapped(sender, event)) openPopup<FrChangeRole>(*m_member);
}
