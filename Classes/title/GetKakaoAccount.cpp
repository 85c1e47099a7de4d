/*
 * Links an older Kakao account to the player's present Kakao id by a number that they type in. The
 * request carries both, and its result is left in the account check manager's found. On success
 * the popup closes and the title checks the account again.
 */
#include "title/GetKakaoAccount.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "engine/input/EditBox.h"
#include "network/AccountCheckManager.h"
#include "network/Request.h"
#include "title/Title.h"

bool GetKakaoAccount::init(Title* title) {
  m_title = title;
  return read("ccb/title/get_kakaogame_userid.ccbi",
              engine::Bindings().selector("confirmClicked", this, &GetKakaoAccount::confirmClicked));
}

void GetKakaoAccount::confirmClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  const std::string number = QtUtil::trim(find<engine::EditBox>("editNumber")->text());
  if (number.empty())
    return tell(tr("카카오 게임 회원 번호를 입력하세요.", "Please enter your Kakao Game User Id."));
  askServer(m_kelpmoor->accountCheckManager->getKakaoAccount(m_title->kakaoId, number), this,
            &GetKakaoAccount::onGetKakaoAccountCompleted, Wait::ASKING);
}

void GetKakaoAccount::onGetKakaoAccountCompleted() {
  // A user id of 0 means that no account matched. The popup stays open, so another number can be
  // tried.
  if (m_kelpmoor->accountCheckManager->found.userId == 0) {
    tell(tr("탈퇴했거나\n게임회원번호가 틀립니다.", "Deleted User or\nWrong Kakao Game User ID."));
  } else {
    // The account now has the player's present Kakao id, by which the title finds it.
    closeClicked();
    m_title->checkAccount({.kakao = m_title->kakaoId.c_str()});
  }
}

// Giving up and succeeding both pass through here, so the title's Kakao button comes back in
// either case.
void GetKakaoAccount::closeClicked() {
  m_title->showKakaoButton(true);
  close();
}
