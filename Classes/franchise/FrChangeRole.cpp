/*
 * Shows the role changes possible for one member as buttons and hands each press to a
 * MemberChange, whose callback closes the popup.
 */
#include "franchise/FrChangeRole.h"

#include "common/Text.h"
#include "franchise/FrInfo.h"
#include "franchise/FrUserInfo.h"
#include "franchise/MemberChange.h"

bool FrChangeRole::init(const FrUserInfo& member) {
  // The button handlers use m_change without a check, so it is made before the layout binds them.
  m_change = engine::make<MemberChange>(member, engine::Callback<>(this, &FrChangeRole::changed));
  if (!read("ccb/franchise/change_role.ccbi",
            engine::Bindings()
                .selector("promoteClicked", this, &FrChangeRole::promoteClicked)
                .selector("demoteClicked", this, &FrChangeRole::demoteClicked)
                .selector("kickoutClicked", this, &FrChangeRole::kickoutClicked)))
    return false;
  label("ttf")->setText(tr("{1} {0}님의\n역할을 수정합니다.", "Change the role of\n{0} {1}",
                           clubRoleName(member.role), member.nickName));
  // An ordinary member can't go any lower. Without the demote button the other two move to 110 and
  // -110, which closes the gap.
  if (member.role != MEMBER) return true;
  // Two buttons where otherwise three stand.
  node("layerDemote")->setVisible(false);
  label("labelPromote")->setText(tr("부대표로\n승진", "Promote to\nCo-CEO"));
  constexpr float closer = 110;
  node("layerPromote")->setX(closer);
  node("layerKickout")->setX(-closer);
  return true;
}

void FrChangeRole::promoteClicked() {
  m_change->promote();
}

void FrChangeRole::demoteClicked() {
  m_change->demote();
}

void FrChangeRole::kickoutClicked() {
  m_change->kickout();
}
