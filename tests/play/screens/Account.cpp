/*
 * Fills a table that pairs a screen's title with a function that brings it up. An entry writes
 * what it needs into the shared m_kelpmoor and player(), if anything, and then opens a popup.
 * Since the table holds functions, that state is written when an entry is called and not while the
 * table is built.
 */
#include "Kelpmoor.h"
#include "common/Option.h"
#include "network/AccountImportManager.h"
#include "setting/AccountImport.h"
#include "setting/CheckAccountImport.h"
#include "setting/Setting.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"

namespace {

// Server 1 and a kakaoId are set before the popup opens, and they stay set after it.
void openPartnersEdition(Setting::Tab tab) {
  m_kelpmoor->option->server = 1;
  player().kakaoId = "1234567890";
  openPopup<Setting>(tab);
}

void openFoundAccount() {
  auto& imports = m_kelpmoor->accountImportManager;
  // imports is a reference to the game's own pointer, so this swaps the shared manager itself. The
  // account has to be made before found can refer to it.
  imports = engine::make<AccountImportManager>();
  imports->account = engine::make<UserInfo>();
  UserInfo& found = *imports->account;
  found.nickName = "Juno of the harbour";
  found.shopNumber = 38'000;
  found.level = 38;
  found.bestScore = 300'000;
  found.iconBg = 3;
  found.icon = 4;
  openPopup<AccountImport>("");
}

const Screens ACCOUNT(Screens::RESTAURANT,
                      {
                          {"Account", [] { openPopup<Setting>(Setting::ACCOUNT); }},
                          {"Account with sign-ins",
                           [] {
                             player().googleId = player().facebookId = "mina";
                             openPopup<Setting>(Setting::ACCOUNT);
                           }},
                          {"Account in the partner's profile", [] { openPartnersEdition(Setting::PROFILE); }},
                          {"Account of the partner's edition", [] { openPartnersEdition(Setting::ACCOUNT); }},
                          {"Account that is given away",
                           [] {
                             player().accountCode = "MWQ4dkGgmN";
                             // The code ends 599 seconds from now, which is 9 minutes and 59
                             // seconds.
                             player().accountCodeEndTime = m_kelpmoor->userManager->getServerTimeSecs() + 599;
                             openPartnersEdition(Setting::ACCOUNT);
                           }},
                          {"CheckAccountImport", [] { openPopup<CheckAccountImport>(); }},
                          {"AccountImport", openFoundAccount},
                      });

}  // namespace
