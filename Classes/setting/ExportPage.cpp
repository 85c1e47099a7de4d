/*
 * Shows either a button to ask the server for an account code or the code with its remaining time,
 * depending on the end time in the player's record. The server's answer leads to refresh(), which
 * writes the code and lets process() choose the layer.
 */
#include "setting/ExportPage.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "network/Request.h"
#include "user/UserManager.h"

bool ExportPage::init() {
  return readBelow(this, "ccb/setting/setting_account_kakao.ccbi",
                   engine::Bindings()
                       .selector("exportClicked", this, &ExportPage::exportClicked)
                       .selector("copyClicked", this, &ExportPage::copyClicked));
}

void ExportPage::refresh() {
  const UserInfo& user = player();
  label("labelCode")->setText(tr("계정 코드: {}", "Account Code: {}", user.accountCode));
  process();
}

// The code's time runs out while it shows.
void ExportPage::process() {
  const UserManager& user = *m_kelpmoor->userManager;
  // Counted by the server's clock: an end at 1000 and a time of 940 leave 60 seconds and show the
  // code, while 0 or less brings back the export layer.
  const double left = player().accountCodeEndTime - user.getServerTimeSecs();
  node("layerCode")->setVisible(left > 0);
  node("layerExport")->setVisible(left <= 0);
  if (left > 0)
    label("labelTime")
        ->setText(
            tr("{} 후에 만료", "Expires in {}", m_kelpmoor->qtUtil->getRemainTime5(static_cast<int>(left))));
}

void ExportPage::exportClicked() {
  askServer(m_kelpmoor->userManager->exportAccount(), this, &ExportPage::refresh, Wait::ASKING);
}

void ExportPage::copyClicked() {
  m_kelpmoor->qtUtil->copyToClipboard(player().accountCode);
  tell(tr("계정 코드가 클립보드에 복사되었습니다.", "The account code has been copied to the clipboard."));
}
