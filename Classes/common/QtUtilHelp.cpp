/*
 * Opens help pages in a web popup, each with a title and a page name that openHelp completes to an
 * address.
 */
#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "common/WebviewPopup.h"
#include "network/Constants.h"

namespace {

// The page comes without its ending, because tr chooses that with the language: "challenge"
// becomes challenge.html or challenge_en.html. Both must exist on the server.
void openHelp(const char* title, const std::string& page) {
  openPopup<WebviewPopup>(
      nullptr, title, m_kelpmoor->constants->webUrl + "/Kelpmoor2/help/" + page + tr(".html", "_en.html"));
}

}  // namespace

void QtUtil::openChallengeHelp() const {
  openHelp(tr("시즌 챌린지 도움말", "Season Challenge Help"), "challenge");
}

void QtUtil::openFranchiseHelp() const {
  openHelp(tr("프랜차이즈 도움말", "Franchise Help"), "franchise_2");
}

void QtUtil::openFranchiseSalesMissionHelp() const {
  openHelp(tr("프랜차이즈 요리 판매 미션", "Franchise Sales Mission"), "franchise_sales_mission");
}

void QtUtil::openFoodBankHelp() const {
  openHelp(tr("푸드 뱅크", "Food Bank"), "foodbank");
}
