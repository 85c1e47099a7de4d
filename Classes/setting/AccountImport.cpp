/*
 * Shows the account that an import code belongs to, and on confirmation makes it the one this
 * device plays. The account is taken from accountImportManager, so it has to be there before the
 * popup opens. From then on each step leads to the next: the server's answer sets the new user id,
 * the message follows, and closing that restarts the game at the title.
 */
#include "setting/AccountImport.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "grade/GradeMark.h"
#include "network/AccountImportManager.h"
#include "network/Request.h"
#include "setting/Departure.h"
#include "shop/ShopInfoManager.h"
#include "social/PlayerPicture.h"
#include "user/UserInfo.h"

bool AccountImport::init(const std::string& code) {
  m_code = code;
  // Held by reference for as long as the popup lives, since the steps after the server's answer
  // still need its id and name.
  m_account = m_kelpmoor->accountImportManager->account;
  if (!read("ccb/setting/account_import.ccbi",
            engine::Bindings().selector("confirmClicked", this, &AccountImport::confirmClicked)))
    return false;
  // {0} is the account to be imported, {1} the one played now, which is lost by it.
  label("labelDesc")
      ->setText(
          tr("'{0}' 계정을 불러올까요?\n\n[주의 사항]\n\n- '{1}' 계정이 삭제되고 더 이상 사용할 수 "
             "없습니다.\n\n-'요스카켈프무어2 for kakao' 에서 더 이상 '{0}' 계정을 이용할 수 없습니다.",
             "Do you want to import '{0}' account?\n\n[Caution]\n\n- '{1}' account will be deleted.\n\n- You "
             "will no longer be able to use '{0}' account in 'Yoska Kelpmoor 2 for kakao'.",
             m_account->nickName, player().nickName));
  label("labelNickname")->setText(m_account->nickName);
  label("labelShopname")->setText(m_account->getShopName2());
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Center, 0, 0, m_account->level,
                                     node("layerLevel"));
  // The grade comes from the imported account's best score, not from the current player's.
  node("layerGrade")
      ->addChild(engine::create<GradeMark>(m_kelpmoor->shopInfoManager->getGrade(m_account->bestScore)));
  node("layerPicture")->addChild(engine::create<PlayerPicture>(*m_account));
  return true;
}

// When the answer is lost, the same code works again.
void AccountImport::confirmClicked() {
  askServer(m_kelpmoor->accountImportManager->importAccount(m_code, m_account->userId), this,
            &AccountImport::onAccountImportCompleted, Wait::ASKING);
}

void AccountImport::onAccountImportCompleted() {
  // The id changes before the message appears, so the new account is already set while the player
  // reads it.
  m_kelpmoor->qtUtil->setUserId(m_account->userId);
  tell(tr("{} 계정을 불러왔습니다.", "{} account has been imported.", m_account->nickName), this,
       &AccountImport::restartGame);
}

void AccountImport::restartGame() {
  close();
  Departure::returnToTitle();
}
