/*
 * Takes a change of role, or a removal, from the question to the news of it. Each of promote,
 * demote and kickout only picks the new role; ask stores it in m_next, and send and onChanged read
 * it from there. The member's id, name and role are copied at the start, so the later steps don't
 * need the member's record, which may be gone by then.
 */
#include "franchise/MemberChange.h"

#include "Kelpmoor.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "franchise/FrHome.h"
#include "franchise/FrManager.h"
#include "franchise/FrParticipants.h"
#include "network/Request.h"
#include "user/UserInfo.h"

namespace {

std::string questionFor(int next, const std::string& name, const std::string& player) {
  switch (next) {
    case LEFT:
      return tr("{}님을 프랜차이즈에서 내보냅니다.", "{} will be kicked out of the franchise.", name);
    case MEMBER:
      return tr("{}님을 회원으로 강등시킵니다.", "Demote {} to Member.", name);
    case CO_CEO:
      return tr("{}님을 부대표로 승진시킵니다.", "Promote {} to Co-CEO.", name);
    // What is left is the promotion to CEO. The player hands over that role and steps down, so
    // this text needs both names.
    default:
      return tr("{}님을 대표로 승진시킵니다.\n{}님은 부대표로 강등됩니다.",
                "Promote {} to CEO.\nYou will be demoted to Co-CEO.", name, player);
  }
}

std::string newsOf(int next, const std::string& name, const std::string& player) {
  switch (next) {
    case LEFT:
      return tr("{}님을 프랜차이즈에서 내보냈습니다.", "{} has been kicked out of the franchise.", name);
    case MEMBER:
      return tr("{} 님이 회원으로 강등되었습니다.", "{} has been demoted to Member.", name);
    case CO_CEO:
      return tr("{} 님이 부대표로 승진되었습니다.", "{} has been promoted to Co-CEO.", name);
    default:
      return tr("{} 님이 대표로 승진되었습니다.\n{}님은 부대표로 강등되었습니다.",
                "{} has been promoted to CEO.\nYou have been demoted to Co-CEO.", name, player);
  }
}

const std::string& playerName() {
  return player().nickName;
}

}  // namespace

MemberChange::MemberChange(const FrUserInfo& member, engine::Callback<> changed)
    : m_userId(member.userId), m_nickname(member.nickName), m_role(member.role), m_changed(changed) {}

void MemberChange::promote() {
  // Counts on the roles being numbered by rank, one apart. From Co-CEO it leads to the question
  // about the CEO.
  ask(m_role + 1);
}

void MemberChange::demote() {
  // Goes straight to Member, whatever the role was before.
  ask(MEMBER);
}

void MemberChange::kickout() {
  ask(LEFT);
}

void MemberChange::ask(int role) {
  // Stored before the question, because send gets no arguments when the player agrees.
  m_next = role;
  askPlayer(questionFor(role, m_nickname, playerName()), this, &MemberChange::send, POPUP_CONFIRM);
}

void MemberChange::send() {
  FrManager& server = *m_kelpmoor->frManager;
  // A removal has a request of its own; LEFT is not sent as a role.
  askServer(
      m_next == LEFT ? server.kickout(m_userId, m_nickname) : server.changeRole(m_userId, m_nickname, m_next),
      this, &MemberChange::onChanged);
}

void MemberChange::onChanged() {
  // The records come first, so that pages refreshed below find the new state. Either page may be
  // closed by now, hence the checks.
  m_kelpmoor->frManager->memberChanged(m_userId, m_nickname, m_next);
  if (auto* home = openedPopup<FrHome>()) home->memberChanged(m_userId, m_next);
  if (auto* participants = openedPopup<FrParticipants>()) participants->refresh();
  m_changed();
  tell(newsOf(m_next, m_nickname, playerName()));
}
