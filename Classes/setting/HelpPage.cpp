/*
 * Shows the game's version and the list of help pages, one HelpItemInfo row for each entry of the
 * manager's pages.
 */
#include "setting/HelpPage.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "network/Request.h"
#include "setting/HelpItemInfo.h"

bool HelpPage::init(Setting* /*popup*/) {
  return readBelow(this, "ccb/setting/setting_help.ccbi", {});
}

void HelpPage::refresh() {
  label("labelVersion")
      ->setText(m_kelpmoor->getAppName() + std::string(" ") + m_kelpmoor->qtUtil->getVersionName());
  // The pages are asked for while none are held; later visits show the held list without a
  // request.
  if (!m_help->pages.empty()) return showList();
  askServer(m_help->getHelpList(), this, &HelpPage::showList, Wait::ASKING);
}

// The player finds it where they left it.
void HelpPage::showList() {
  refreshList();
}

int HelpPage::cellCount(engine::ListView* /*list*/) {
  return static_cast<int>(m_help->pages.size());
}

engine::ListCell* HelpPage::makeRow(int index) {
  return engine::create<HelpItemInfo>(m_help->pages[index]);
}
