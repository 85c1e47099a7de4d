/*
 * Shows the page of one club and lets the player join it. Opening the page asks the server for the
 * club; the answer lands in the shared FrManager, from which showAnswer() takes the club and its
 * members before the list is drawn again. FrHome builds on the same path by overriding
 * showAnswer(). Joining ends either in a waiting request or in membership, and the player's own
 * record is updated to match.
 */
#include "franchise/FrClub.h"

#include "Kelpmoor.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "franchise/FrChatManager.h"
#include "franchise/FrHome.h"
#include "franchise/FrManager.h"
#include "franchise/FrRanking.h"
#include "franchise/FrSearch.h"
#include "franchise/FrTopItemInfo.h"
#include "franchise/FrUserItemInfo.h"
#include "franchiseShop/FranchiseShop.h"
#include "network/Request.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/UserManager.h"

namespace {

FrInfo& ownClub() {
  return *m_kelpmoor->userManager->frInfo;
}

}  // namespace

bool FrClub::init(int frId) {
  return read("ccb/franchise/frClub.ccbi", frId);
}

bool FrClub::read(std::string_view layout, int frId, const engine::Bindings& bindings) {
  m_frId = frId;
  return ListScreen::read(layout, bindings);
}

void FrClub::show(engine::Node* over) {
  ListScreen::show(over);
  getFrInfo();
}

void FrClub::getFrInfo() {
  askServer(m_kelpmoor->frManager->getFrInfo(m_frId), this, &FrClub::onGetFrInfoCompleted, Wait::ASKING);
}

// A club that has gone has no page.
void FrClub::onGetFrInfoCompleted(const Request& answered) {
  if (answered.isGranted()) return showAnswer();
  // A refusal closes the page of a foreign club. For the player's own club it is told as a failure
  // and the page stays open.
  if (!answered.isRefused() || m_frId == ownClub().frId) return answered.tellFailure();
  close();
  answered.tellRefusal();
}

// Where the player has waited, somebody may have let them in.
void FrClub::lookAgain() {
  if (ownClub().joinRequest != 1) return getFrInfo();
  // A manager made just for this question leaves the lists and counts of the running chat alone.
  // The page is asked for afterwards, so it is drawn with the player's own record already up to
  // date.
  askServer(engine::make<FrChatManager>()->checkJoin(), this, &FrClub::getFrInfo, Wait::UNNOTICED);
}

// A long name takes two lines on its plate, and smaller letters.
void FrClub::writeTitle(const std::string& name) {
  constexpr float large = 28, small = 20;
  engine::Label* title = label("labelTitle");
  title->setText(name);
  // The large size is set first each time, so a short name that follows a long one gets its size
  // back and fits() measures the large letters.
  title->setFontSize(large);
  if (!title->fits()) title->setFontSize(small);
}

void FrClub::showAnswer() {
  const FrManager& told = *m_kelpmoor->frManager;
  m_club = told.frInfo;
  m_members = told.userList;
  writeTitle(m_club->name);
  m_club->drawIcon(sprite("sprIconBg"), sprite("sprIcon"));
  refreshList();
}

// The club's card is row 0 and the members follow, so with 12 members there are 13 rows and row 12
// shows m_members[11].
int FrClub::cellCount(engine::ListView* /*list*/) {
  return static_cast<int>(m_members.size()) + 1;
}

engine::ListCell* FrClub::makeRow(int index) {
  if (index == 0) return engine::create<FrTopItemInfo>(this);
  return engine::create<FrUserItemInfo>(m_members.at(index - 1));
}

void FrClub::changeMember(int userId, int role) {
  FrManager::changeMember(m_members, userId, role);
  // Counted from the list after the change, so the number on record agrees with the rows shown.
  m_club->memberCnt = static_cast<int>(m_members.size());
  refreshList();
}

// --- Joining ---

bool FrClub::canJoin() const {
  // The player also needs a FranchiseShop of at least upgrade level 1 on their own floor; thing()
  // may find none, hence the test of the pointer.
  const auto* building = ownFloor()->thing<FranchiseShop>();
  return m_club->frStatus == FrInfo::CAN_APPLY && ownClub().frId == 0 &&
         std::ssize(m_members) < m_club->maxCnt && building && building->upgradeLevel >= 1;
}

void FrClub::joinClicked() {
  const int level = player().level;
  if (level < m_club->minLevel)
    return tell(
        tr("{} 프랜차이즈에 가입하려면\n매장 레벨이 {} 이상이어야 합니다.\n현재 매장 레벨은 {}입니다.",
           "Your shop level must be at least {1}\nto join {0} franchise.\nYour current shop level is {2}.",
           m_club->name, m_club->minLevel, level));
  askServer(m_kelpmoor->frManager->joinFranchise(m_club->frId, m_club->name), this, &FrClub::onJoinCompleted);
}

void FrClub::onJoinCompleted() {
  // Status 1 means that the player is in at once. Otherwise the request is noted as waiting, which
  // lookAgain() uses to check for acceptance.
  if (m_kelpmoor->frManager->frInfo->frStatus != 1) {
    ownClub().joinRequest = 1;
    refreshList();  // nobody applies twice
    return tell(tr("회원 가입 요청을 하였습니다.", "Successfully requested to join the franchise."));
  }
  m_club->copy(&ownClub());
  ownClub().joinRequest = 0;
  // On a visit this page stays and is asked for anew. At home, the pages that led here are closed
  // and the player's own club page takes their place.
  if (m_kelpmoor->m_bVisiting) {
    tell(tr("{} 프랜차이즈에 가입 하였습니다.", "Successfully joined to  {} franchise.", m_club->name));
    return getFrInfo();
  }
  close();
  if (auto* search = openedPopup<FrSearch>()) search->close();
  if (auto* ranking = openedPopup<FrRanking>()) ranking->close();
  openPopup<FrHome>();
}
