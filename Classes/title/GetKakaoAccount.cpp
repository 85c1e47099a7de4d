#include "title/GetKakaoAccount.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "engine/input/EditBox.h"
#include "engine/node/Layout.h"
#include "network/AccountCheckManager.h"
#include "title/Title.h"

using engine::ButtonEvent;

bool GetKakaoAccount::init(Title* title) {
  QtLayer::init();
  m_title = title;
  m_kelpmoor->pushBlackObject(this);
  engine::Weak<engine::Label> labelTitle, labelConfirm;
  engine::Node* root =
      engine::readLayout("ccb/title/get_kakaogame_userid.ccbi",
                         engine::Bindings()
                             .member("labelTitle", labelTitle)
                             .member("labelConfirm", labelConfirm)
                             .member("editNumber", m_number)
                             .selector("confirmClicked", this, &GetKakaoAccount::confirmClicked)
                             .selector("closeClicked", this, &GetKakaoAccount::closeClicked));
  if (!root || !m_number) return false;
  setText(labelTitle,
          "카카오 서버에 있는 게임 회원 번호를 입력하세요.\n게임 회원 번호는 프로필 화면에 있습니다.",
          "Enter your Kakao Game User ID.\nKakao Game User ID is on the profile screen.");
  setText(labelConfirm, "계정 복구", "Restore");
  addLayout(root);
  setEventListener(true);
  return true;
}

void GetKakaoAccount::confirmClicked(engine::Object*, ButtonEvent) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  const std::string number = QtUtil::trim(m_number->text());
  if (number.empty()) {
    m_kelpmoor->showAlert(this, POPUP_CONFIRM,
                          tr("카카오 게임 회원 번호를 입력하세요.", "Please enter your Kakao Game User Id."),
                          nullptr);
    return;
  }
  m_kelpmoor->showSpinner(this, true);
  AccountCheckManager& accounts = *m_kelpmoor->accountCheckManager;
  accounts.setHttpRequestCallback(this, &GetKakaoAccount::onGetKakaoAccountCompleted);
  accounts.getKakaoAccount(m_title->kakaoId, number);
}

void GetKakaoAccount::onGetKakaoAccountCompleted(bool ok) {
  m_kelpmoor->showSpinner(this, false);
  AccountCheckManager& accounts = *m_kelpmoor->accountCheckManager;
  if (!ok) {
    m_kelpmoor->showAlert(this, POPUP_CONFIRM, accounts.getErrMsg(), nullptr);
  } else if (accounts.found.userId == 0) {
    m_kelpmoor->showAlert(
        this, POPUP_CONFIRM,
        tr("탈퇴했거나\n게임회원번호가 틀립니다.", "Deleted User or\nWrong Kakao Game User ID."), nullptr);
  } else {
    // The account now has the player's present Kakao id, by which the title finds it.
    accounts.setHttpRequestCallback(m_title, &Title::onAccountCheckCompleted);
    accounts.accountCheck({.kakao = m_title->kakaoId.c_str()});
    backKeyClicked();
  }
}

void GetKakaoAccount::closeClicked(engine::Object*, ButtonEvent) {
  backKeyClicked();
}

void GetKakaoAccount::backKeyClicked() {
  m_title->showKakaoButton(true);
  close();
}
