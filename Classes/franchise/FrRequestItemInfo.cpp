/*
 * Draws one row in the list of join requests and sends the player's answer. Both buttons lead to
 * answer(), which keeps the choice in m_accepts and asks the server. Once that has completed, the
 * page is told to drop the applicant, and the player reads a message that matches the choice.
 */
#include "franchise/FrRequestItemInfo.h"

#include "Kelpmoor.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "franchise/FrManager.h"
#include "franchise/FrRequests.h"
#include "network/Request.h"

bool FrRequestItemInfo::init(FrRequests* page, FrUserInfo* applicant) {
  m_page = page;
  m_applicant = applicant;
  return read("ccb/social/requestItem.ccbi", applicant, VisitFrom::CLUB_REQUESTS,
              engine::Bindings()
                  .selector("acceptClicked", this, &FrRequestItemInfo::acceptClicked)
                  .selector("declineClicked", this, &FrRequestItemInfo::declineClicked));
}

void FrRequestItemInfo::acceptClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (isTapped(sender, event)) answer(true);
}

void FrRequestItemInfo::declineClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (isTapped(sender, event)) answer(false);
}

void FrRequestItemInfo::answer(bool accepts) {
  m_accepts = accepts;
  askServer(m_kelpmoor->frManager->acceptFranchise(*m_applicant, accepts), this,
            &FrRequestItemInfo::onAcceptFranchiseCompleted);
}

void FrRequestItemInfo::onAcceptFranchiseCompleted() {
  // The page is held weakly and may be gone when the reply comes; the message is shown all the
  // same.
  if (m_page) m_page->answered(m_applicant, m_accepts);
  tell(m_accepts
           ? tr("프랜차이즈 가입 요청을 수락하였습니다.", "Confirmed franchise join request successfully.")
           : tr("프랜차이즈 가입 요청을 거절하였습니다.", "Rejected franchise join request successfully."));
}
