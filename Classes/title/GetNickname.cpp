/*
 * Registers a new player under a manager name. The name is checked and confirmed, then sent with
 * the account ids that the title holds; success leads to the login. After a refused try the
 * restaurant's number is fetched anew before the name is sent again.
 */
#include "title/GetNickname.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "engine/input/EditBox.h"
#include "network/Request.h"
#include "network/ShopNameManager.h"
#include "rules/Names.h"
#include "title/Title.h"
#include "user/UserManager.h"

bool GetNickname::init(Title* title) {
  m_title = title;
  if (!read("ccb/title/nickname.ccbi",
            engine::Bindings().selector("confirmClicked", this, &GetNickname::confirmClicked)))
    return false;
  label("labelShopName")->setText(player().getShopName2());
  return true;
}

void GetNickname::closeClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  close();
}

void GetNickname::confirmClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  const std::string name = QtUtil::trim(find<engine::EditBox>("editName")->text());
  // Characters are counted, not bytes: a Korean syllable takes three bytes in UTF-8 but counts as
  // one.
  if (QtUtil::utf8_strlen(name) < rules::SHORTEST_FIRST_NAME)
    return tell(tr("매니저 이름을 {}글자 이상 입력하세요.", "Manager name must be at least {} characters.",
                   rules::SHORTEST_FIRST_NAME));
  // Set before the question is asked, as sendName passes only the account ids and not the name.
  player().nickName = name;
  askPlayer(tr("{} 매니저로\n가입하시겠어요?", "Do you want to register {}\nas your manager name?", name),
            this, &GetNickname::registerUser);
}

// When the answer to the first try was lost, the restaurant's number may be taken.
void GetNickname::registerUser() {
  if (!m_isNumberOld) return sendName();
  askServer(m_kelpmoor->shopNameManager->getShopName(), this, &GetNickname::onNumberKnown, Wait::ASKING);
}

void GetNickname::onNumberKnown() {
  // The shop name may have changed with the new number, so the label is refreshed before the name
  // goes out.
  label("labelShopName")->setText(player().getShopName2());
  sendName();
}

void GetNickname::sendName() {
  askServer(m_kelpmoor->userManager->registerUser(m_title->facebookId, m_title->kakaoId, m_title->appleId,
                                                  m_title->googleId, m_title->playerId),
            this, &GetNickname::onCompleteRegisterUser);
}

void GetNickname::onCompleteRegisterUser(const Request& answered) {
  // The player may try another name.
  m_isNumberOld = !answered.isGranted();
  if (m_isNumberOld) return tell(answered.message());
  // The id is handed on only after the server has granted the registration.
  m_kelpmoor->qtUtil->setUserId(player().userId);
  tell(tr("축하합니다! {} 매니저님\n\n{}{을} 오픈했습니다.",
          "Congratulations! manager {}.\n\nYou just opened {}.", player().nickName, player().getShopName2()),
       this, &GetNickname::startPlaying);
}

void GetNickname::startPlaying() {
  m_title->login();
  closeClicked();
}
