#include "title/GetNickname.h"

#include "Kelpmoor.h"
#include "common/AlertAnswer.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "engine/input/EditBox.h"
#include "engine/node/Layout.h"
#include "title/Title.h"
#include "user/UserManager.h"

using engine::ButtonEvent;

namespace {

constexpr int SHORTEST_NAME = 3;

}  // namespace

bool GetNickname::init(Title* title) {
  QtLayer::init();
  m_title = title;
  m_kelpmoor->pushBlackObject(this);
  engine::Weak<engine::Label> labelShopName, labelDescription, labelConfirm, labelTitle1, labelTitle2;
  engine::Node* root = engine::readLayout("ccb/title/nickname.ccbi",
                                          engine::Bindings()
                                              .member("labelShopName", labelShopName)
                                              .member("labelDescription", labelDescription)
                                              .member("labelConfirm", labelConfirm)
                                              .member("labelTitle1", labelTitle1)
                                              .member("labelTitle2", labelTitle2)
                                              .member("editName", m_name)
                                              .selector("confirmClicked", this, &GetNickname::confirmClicked)
                                              .selector("closeClicked", this, &GetNickname::closeClicked));
  if (!root || !m_name) return false;
  const std::string shopName = m_kelpmoor->userManager->userInfo->getShopName2();
  setText(labelShopName, shopName.c_str(), shopName.c_str());
  m_kelpmoor->qtGraphics->drawString(540, 638, tr("매니저 이름", "Manager name"), root, engine::WHITE, 36,
                                     engine::Align::Center);
  setText(labelTitle1, "매장 이름", "Restaurant");
  setText(labelTitle2, "매니저 이름", "Manager");
  setText(labelConfirm, "확인", "Confirm");
  setText(labelDescription, "매니저 이름을 입력하세요.", "Enter your manager name.");
  addLayout(root);
  setEventListener(true);
  return true;
}

void GetNickname::confirmClicked(engine::Object*, ButtonEvent) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  const std::string name = QtUtil::trim(m_name->text());
  if (QtUtil::utf8_strlen(name) < SHORTEST_NAME) {
    m_kelpmoor->showAlert(
        this, POPUP_CONFIRM,
        tr("매니저 이름을 3글자 이상 입력하세요.", "Manager name must be at least 3 characters."), nullptr);
    return;
  }
  m_kelpmoor->userManager->userInfo->nickName = name;
  const std::string question = m_kelpmoor->isKorean()
                                   ? name + " 매니저로\n가입하시겠어요?"
                                   : "Do you want to register " + name + "\nas your manager name?";
  m_kelpmoor->showAlert(this, POPUP_YES_NO, question,
                        engine::make<AlertAnswer>(engine::Callback<>(this, &GetNickname::registerUser)));
}

void GetNickname::closeClicked(engine::Object*, ButtonEvent) {
  backKeyClicked();
}

void GetNickname::backKeyClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  close();
}

void GetNickname::registerUser() {
  m_kelpmoor->showSpinner(this, true);
  UserManager& users = *m_kelpmoor->userManager;
  users.setHttpRequestCallback(this, &GetNickname::onCompleteRegisterUser);
  users.registerUser(m_title->facebookId, m_title->kakaoId, m_title->appleId, m_title->googleId,
                     m_title->playerId);
}

void GetNickname::onCompleteRegisterUser(bool ok) {
  m_kelpmoor->showSpinner(this, false);
  const UserManager& users = *m_kelpmoor->userManager;
  if (!ok) {
    // The player may try another name.
    m_kelpmoor->showAlert(this, POPUP_CONFIRM, users.getErrMsg(), nullptr);
    return;
  }
  const UserInfo& player = *users.userInfo;
  m_kelpmoor->qtUtil->setUserId(player.userId);
  const std::string& name = player.nickName;
  const std::string shop = player.getShopName2();
  const std::string welcome = m_kelpmoor->isKorean()
                                  ? "축하합니다! " + name + " 매니저님\n\n" + shop + "을 오픈했습니다."
                                  : "Congratulations! manager " + name + ".\n\nYou just opened " + shop + ".";
  const engine::Callback<> start(this, &GetNickname::startPlaying);
  m_kelpmoor->showAlert(this, POPUP_CONFIRM, welcome, engine::make<AlertAnswer>(start, start));
}

void GetNickname::startPlaying() {
  m_title->login();
  m_kelpmoor->qtUtil->playEffect("pop_out");
  close();
}
