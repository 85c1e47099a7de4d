/*
 * Trims the code that the player typed, has the server check it, and hands it on to the
 * AccountImport popup once the answer has brought an account. An empty code or an answer without
 * an account leaves this popup open.
 */
#include "setting/CheckAccountImport.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "engine/input/EditBox.h"
#include "network/AccountImportManager.h"
#include "network/Request.h"
#include "setting/AccountImport.h"
#include "user/UserInfo.h"

bool CheckAccountImport::init() {
  return read("ccb/setting/check_account_import.ccbi",
              engine::Bindings().selector("confirmClicked", this, &CheckAccountImport::confirmClicked));
}

void CheckAccountImport::confirmClicked() {
  m_code = QtUtil::trim(find<engine::EditBox>("editCode")->text());
  if (m_code.empty()) return tell(tr("계정코드를 입력하세요.", "Enter the account code."));
  auto& accounts = m_kelpmoor->accountImportManager;
  // Made on first use and kept in m_kelpmoor, where the completion handler looks for the account.
  if (!accounts) accounts = engine::make<AccountImportManager>();
  askServer(accounts->checkAccountImport(m_code), this, &CheckAccountImport::onCheckAccountImportCompleted,
            Wait::ASKING);
}

void CheckAccountImport::onCheckAccountImportCompleted() {
  if (!m_kelpmoor->accountImportManager->account) return;
  close();
  openPopup<AccountImport>(m_code);
}
