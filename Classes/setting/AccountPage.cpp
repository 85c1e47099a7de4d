/*
 * Offers the links to sign-in services, the ways out of the account and the import of another.
 * Each SignInLink handles its own button and is given refresh as its callback, which shows the
 * nodes that fit the state of the links. BUTTONS, m_links and SignInLink::Service share one
 * numbering, so their orders have to change together.
 */
#include "setting/AccountPage.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/Option.h"
#include "common/Popup.h"
#include "setting/CheckAccountImport.h"
#include "setting/ExportPage.h"

namespace {

// In the order of SignInLink::Service.
constexpr struct {
  const char* selector;
  const char* name;  // of its nodes; the partner's players have their link from the beginning
} BUTTONS[] = {{"facebookClicked", "Facebook"},
               {"kakaoClicked", ""},
               {"appleClicked", "Apple"},
               {"googleClicked", "Google"}};

}  // namespace

SettingPage* AccountPage::make(Setting* popup) {
  // Server 1 is the partner's edition, whose page takes no popup.
  if (m_kelpmoor->option->server == 1) return engine::create<ExportPage>();
  return engine::create<AccountPage>(popup);
}

bool AccountPage::init(Setting* /*popup*/) {
  engine::Bindings bindings;
  for (const auto service :
       {SignInLink::FACEBOOK, SignInLink::KAKAO, SignInLink::APPLE, SignInLink::GOOGLE}) {
    // The list may move its references as it grows, but the links themselves stay where they are,
    // so the pointers given to the bindings remain good.
    m_links.emplace_back(engine::make<SignInLink>(service, engine::Callback<>(this, &AccountPage::refresh)));
    bindings.selector(BUTTONS[service].selector, m_links.back().get(), &SignInLink::clicked);
  }
  return readBelow(this, "ccb/setting/setting_account2.ccbi",
                   bindings.selector("importClicked", this, &AccountPage::importClicked)
                       .selector("logoutClicked", m_departure.get(), &Departure::logoutClicked)
                       .selector("deleteClicked", m_departure.get(), &Departure::deleteClicked));
}

void AccountPage::refresh() {
  for (std::size_t service = 0; service < m_links.size(); ++service) {
    const std::string name = BUTTONS[service].name;
    // The partner's link has no nodes to switch, but it still counts below: a player with that
    // link alone can log out.
    if (name.empty()) continue;
    // For "Apple", labelApple shows while the link is missing and layerApple once it is there.
    node("label" + name)->setVisible(!m_links[service]->isLinked());
    node("layer" + name)->setVisible(m_links[service]->isLinked());
  }
  // A guest would never find back.
  node("layerLogout")->setVisible(std::ranges::any_of(m_links, [](auto& link) { return link->isLinked(); }));
}

void AccountPage::importClicked() {
  openPopup<CheckAccountImport>();
}
