/*
 * Brings together those who took part in something and the club's present members. show makes sure
 * the members are known before membersKnown runs, and the derived class then supplies its
 * participants through showParticipants. refresh merges both lists, participants first.
 */
#include "franchise/FrParticipants.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "franchise/FrManager.h"
#include "network/Request.h"
#include "user/UserManager.h"

void FrParticipants::show(engine::Node* over) {
  ListScreen::show(over);
  FrManager& server = *m_kelpmoor->frManager;
  const int club = m_kelpmoor->userManager->frInfo->frId;
  // The manager may hold another club's members, so they are used only if the ids match and the
  // list isn't empty.
  if (server.frInfo && server.frInfo->frId == club && !server.userList.empty()) return membersKnown();
  askServer(server.getFrInfo(club), this, &FrParticipants::membersKnown, Wait::ASKING);
}

void FrParticipants::lookAgain() {
  FrManager& server = *m_kelpmoor->frManager;
  askServer(server.getFrInfo(m_kelpmoor->userManager->frInfo->frId), this, &FrParticipants::membersKnown,
            Wait::UNNOTICED);
}

void FrParticipants::showParticipants(Members participants) {
  m_participants = std::move(participants);
  refresh();
}

void FrParticipants::refresh() {
  m_listed = m_participants;
  // Everyone counts as having left until the loop below finds them among the members and restores
  // their role.
  for (const auto& one : m_listed) one->role = LEFT;
  for (const auto& member : m_kelpmoor->frManager->userList) {
    const auto taking =
        std::ranges::find(m_participants, member->userId, [](const auto& one) { return one->userId; });
    if (taking == m_participants.end()) {
      m_listed.push_back(member);
    } else {
      (*taking)->role = member->role;
      (*taking)->creTime = member->creTime;
    }
  }
  refreshList();
}

int FrParticipants::cellCount(engine::ListView* /*list*/) {
  return static_cast<int>(m_listed.size());
}
