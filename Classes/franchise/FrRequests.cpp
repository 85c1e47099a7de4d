/*
 * Shows the club's join requests from a copy of the manager's requestList. A row reports its
 * answer through answered(), which takes the applicant out of the copy, while lookAgain() asks the
 * server and replaces the copy. Both end in refreshRequestList(), which also updates the count in
 * frInfo and calls drawPlus() on the home page.
 */
#include "franchise/FrRequests.h"

#include "Kelpmoor.h"
#include "franchise/FrHome.h"
#include "franchise/FrManager.h"
#include "franchise/FrRequestItemInfo.h"
#include "network/Request.h"
#include "user/UserManager.h"

bool FrRequests::init(FrHome* home) {
  m_home = home;
  m_applicants = m_kelpmoor->frManager->requestList;
  return read("ccb/franchise/frRequests.ccbi");
}

void FrRequests::show(engine::Node* over) {
  ListScreen::show(over);
  fillList();
}

int FrRequests::cellCount(engine::ListView* /*list*/) {
  return static_cast<int>(m_applicants.size());
}

engine::ListCell* FrRequests::makeRow(int index) {
  return engine::create<FrRequestItemInfo>(this, m_applicants.at(index));
}

// By their number: the list may have come anew since.
void FrRequests::answered(const FrUserInfo* applicant, bool joined) {
  // Stays set once somebody was accepted, so a later refusal doesn't undo it.
  m_someoneJoined |= joined;
  std::erase_if(m_applicants, [applicant](const auto& one) { return one->userId == applicant->userId; });
  refreshRequestList();
}

// Somebody may have joined another club.
void FrRequests::lookAgain() {
  askServer(m_kelpmoor->frManager->getRequestList(), this, &FrRequests::onRequestsKnown, Wait::UNNOTICED);
}

void FrRequests::onRequestsKnown() {
  m_applicants = m_kelpmoor->frManager->requestList;
  refreshRequestList();
}

void FrRequests::refreshRequestList() {
  refreshList();
  m_kelpmoor->userManager->frInfo->requestCnt = static_cast<int>(m_applicants.size());
  if (m_home) m_home->drawPlus();
}

void FrRequests::closeClicked() {
  // The home page hears of new members once, at closing, and not after each answer.
  if (m_home && m_someoneJoined) m_home->clubChanged();
  close();
}
