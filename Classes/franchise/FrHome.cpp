/*
 * Runs the page of the player's own club on top of FrClub, adding the badges, the ways to other
 * pages and the officers' actions. Two records are in play: ownClub(), which the badges and rights
 * are read from, and the manager's frInfo, which holds the server's latest answer and is what the
 * page displays. showAnswer() brings the first in line with the second, so actions that depend on
 * fresh values go through it.
 */
#include "franchise/FrHome.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "franchise/FrEditor.h"
#include "franchise/FrManager.h"
#include "franchise/FrMissions.h"
#include "franchise/FrNotes.h"
#include "franchise/FrRanking.h"
#include "franchise/FrRequests.h"
#include "franchise/FrSearch.h"
#include "franchise/OpenClub.h"
#include "network/Request.h"
#include "rules/Clubs.h"
#include "user/Payment.h"
#include "user/UserManager.h"

namespace {

FrInfo& ownClub() {
  return *m_kelpmoor->userManager->frInfo;
}

FrManager& server() {
  return *m_kelpmoor->frManager;
}

}  // namespace

bool FrHome::init() {
  if (!read("ccb/franchise/frHome.ccbi", ownClub().frId,
            engine::Bindings()
                .selector("requestClicked", this, &FrHome::requestClicked)
                .selector("mailClicked", this, &FrHome::mailClicked)
                .selector("missionClicked", this, &FrHome::missionClicked)
                .selector("searchClicked", this, &FrHome::searchClicked)
                .selector("rankingClicked", this, &FrHome::rankingClicked)
                .selector("infoClicked", this, &FrHome::infoClicked)))
    return false;
  // Name, icon and badges come from the player's own record, so the page has a head before the
  // server's answer arrives.
  writeTitle(ownClub().name);
  ownClub().drawIcon(sprite("sprIconBg"), sprite("sprIcon"));
  drawPlus();
  return true;
}

FrHome* FrHome::withNotes() {
  auto* home = openPopup<FrHome>();
  home->mailClicked();
  return home;
}

FrHome* FrHome::withMissions() {
  auto* home = openPopup<FrHome>();
  home->missionClicked();
  return home;
}

// Another officer may have demoted the player, or removed them.
void FrHome::showAnswer() {
  const FrInfo& told = *server().frInfo;
  // An answer that offers the club for joining means the player is no longer a member. The return
  // keeps that answer from being copied into their own record.
  if (told.frStatus == FrInfo::CAN_APPLY) {
    server().clubLeft();
    return tell(tr("프랜차이즈 회원이 아닙니다.", "You don't belong to a franchise."));
  }
  // What lies over this one is for who had the former role.
  if (told.role < ownClub().role) closePagesOver(this);
  told.copy(&ownClub());
  FrClub::showAnswer();
  drawPlus();
}

void FrHome::drawPlus() const {
  const FrInfo& club = ownClub();
  node("layerRequest")->setVisible(club.isOfficer());
  drawCount("sprPlusRequest", club.requestCnt);
  drawCount("sprPlusMail", club.mailCnt);
}

void FrHome::changeName(const std::string& name) {
  server().frInfo->name = name;
  writeTitle(name);
}

void FrHome::memberChanged(int userId, int role) {
  changeMember(userId, role);
  // A club has one CEO, so when another member becomes CEO, the player who handed the post over is
  // listed as co-CEO.
  if (role == CEO) changeMember(player().userId, CO_CEO);
  drawPlus();
}

// --- The ways from here ---

void FrHome::requestClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  askServer(server().getRequestList(), this, &FrHome::onRequestCompleted, Wait::ASKING);
}

void FrHome::onRequestCompleted() {
  // The list just fetched is more recent than the count on record, so the badge is set right even
  // when the list is empty and no page opens.
  ownClub().requestCnt = static_cast<int>(server().requestList.size());
  drawPlus();
  if (server().requestList.empty())
    return tell(tr("회원 가입 요청이 없습니다.", "There is no request to join."));
  openPopup<FrRequests>(this);
}

void FrHome::mailClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<FrNotes>();
}

void FrHome::missionClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<FrMissions>();
}

void FrHome::searchClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  close();
  openPopup<FrSearch>();
}

void FrHome::rankingClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  close();
  openPopup<FrRanking>();
}

void FrHome::infoClicked() {
  m_kelpmoor->qtUtil->openFranchiseHelp();
}

// --- The card's buttons ---

void FrHome::editClicked() {
  openPopup<FrEditor>(this);
}

void FrHome::leaveClicked() {
  askPlayer(tr("프랜차이즈를 탈퇴하시겠어요?", "Do you want to leave the franchise?"), this, &FrHome::leave);
}

void FrHome::leave() {
  // The answer goes straight to the manager's clubLeft(), not to a method of this page.
  askServer(server().leaveFranchise(), &server(), &FrManager::clubLeft);
}

// Missions may have brought the club nearer to its next level since the page opened.
void FrHome::levelUpClicked() {
  askServer(server().getFrInfo(club().frId), this, &FrHome::onLevelKnown, Wait::ASKING);
}

void FrHome::onLevelKnown() {
  // Takes over the fresh record first. The role is tested after it, as the same answer may show
  // that the player isn't CEO any more.
  showAnswer();
  if (ownClub().role != CEO) return;
  // Worked out from the experience just fetched. The request captures this number by value, so it
  // spends as many cards as the question has named.
  const int cards = rules::giftCardsForClubLevel(club().level, club().exp);
  buy({.price = {{rules::GIFT_CARD, cards}},
       .question = tr("상품권 {} 장을 사용하여 프랜차이즈를\n{}레벨로 레벨업 하시겠어요?",
                      "Do you want to level up the franchise\nto {1} level with {0} giftcard{s}?", cards,
                      club().level + 1),
       .request = [cards] { return server().levelUp(cards); }},
      this, &FrHome::onLevelUpCompleted);
}

void FrHome::onLevelUpCompleted() {
  // The level is raised in both records without asking the server again, and experience starts
  // from 0: a club at level 4 becomes level 5 in each. The page shares the manager's record, so
  // the redrawn card and the message show the new level.
  for (FrInfo* club : {&ownClub(), server().frInfo.get()}) {
    ++club->level;
    club->exp = 0;
  }
  refreshList();
  tell(tr("프랜차이즈가 {}레벨로 레벨업 되었습니다.", "Franchise has been leveled up to {} level.",
          club().level));
}
