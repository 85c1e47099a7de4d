/*
 * Takes the player out of the account in steps: a question, a last report of the earnings, for a
 * deletion the server's consent, and then the change on the device and the restart. m_next holds
 * the step to come, and goOnAfter() takes it when the server grants a request. A refusal sets the
 * restaurant going again, and the player stays.
 */
#include "setting/Departure.h"

#include "Kelpmoor.h"
#include "common/Option.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "engine/Host.h"
#include "engine/system/Scheduler.h"
#include "network/Request.h"
#include "setting/Setting.h"
#include "shop/MyShop.h"
#include "user/SavedAccounts.h"
#include "user/UserManager.h"

namespace {

// Others than the device know the account, so that it can be had back.
bool hasSignIn() {
  const UserInfo& user = player();
  return !(user.facebookId + user.kakaoId + user.appleId + user.googleId).empty();
}

}  // namespace

void Departure::logoutClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  askPlayer(tr("로그아웃 하시겠어요?", "Do you want to logout?"), this, &Departure::updateShopForLogout);
}

void Departure::deleteClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  askPlayer(hasSignIn() ? tr("회원 탈퇴시 24시간 후 모든 게임 정보가 사라지며 24시간 이내에는 계정을 복구할 "
                             "수 있습니다.\n\n요스카켈프무어2 회원을 탈퇴하시겠어요?",
                             "The account will be deleted in 24 hours.\nYou can restore the account within "
                             "24 hours.\n\nDo you want to continue?")
                        : tr("계정이 삭제됩니다.\n\n요스카켈프무어2 회원을 탈퇴하시겠어요?",
                             "The account will be deleted.\nDo you want to continue?"),
            this, &Departure::updateShopForDelete);
}

void Departure::updateShop(void (Departure::*next)(), SaveReason reason) {
  m_next = next;
  m_kelpmoor->myShop->stopUpdate();
  m_kelpmoor->myShop->collectGuestsGold();
  // Without a report to send there is no answer to wait for, so the next step follows at once.
  if (Request* report = m_kelpmoor->reportEarnings(reason)) {
    askServer(report, this, &Departure::goOnAfter);
  } else {
    (this->*m_next)();
  }
}

void Departure::goOnAfter(const Request& answered) {
  if (answered.isGranted()) return (this->*m_next)();
  answered.tellFailure();
  // Everybody had to pay and go.
  m_kelpmoor->myShop->InitChars();
  m_kelpmoor->myShop->startUpdate();
}

void Departure::deleteAccount() {
  // Set before the request, since goOnAfter() serves this answer too and would otherwise call
  // deleteAccount() again.
  m_next = &Departure::forgetAccount;
  askServer(m_kelpmoor->userManager->deleteAccount(), this, &Departure::goOnAfter);
}

void Departure::logOut() {
  leave(&SavedAccounts::logOut);
}

void Departure::forgetAccount() {
  leave(&SavedAccounts::forget);
}

void Departure::leave(void (SavedAccounts::*account)()) {
  Option& option = *m_kelpmoor->option;
  // On a server other than 0 the choice goes back to 0, and the saved account is neither logged
  // out nor forgotten.
  if (option.server != 0) {
    option.server = 0;
    option.saveOption();
  } else {
    (SavedAccounts().*account)();
  }
  option.deleteOption();
  returnToTitle();
}

void Departure::returnToTitle() {
  if (Setting* settings = openedPopup<Setting>()) settings->closeClicked();
  m_kelpmoor->myShop->stopUpdate();
  // Left to the scheduler, so that the restart does not run inside this call.
  engine::host().scheduler().after(0, engine::Callback<float>(m_kelpmoor, &Kelpmoor::restartGame));
}
