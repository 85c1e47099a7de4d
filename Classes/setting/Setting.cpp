/*
 * Keeps the pages of a tabbed popup and decides which of them shows. A tab press ends the page in
 * sight and hides it, then opens the page of the new tab, which is made from the PAGES table at
 * its first visit and found again in m_pages later. The choice in m_tabs and the list m_pages
 * together tell which page is in sight, and that page also gets the frames and the pauses of the
 * game.
 */
#include "setting/Setting.h"

#include <algorithm>
#include <iterator>

#include "Kelpmoor.h"
#include "common/Option.h"
#include "setting/AccountPage.h"
#include "setting/HelpPage.h"
#include "setting/OptionsPage.h"
#include "setting/ProfilePage.h"
#include "setting/PurchaseManager.h"
#include "shop/Feature.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"
#include "shop/StatusBar.h"

namespace {

template <class Page>
SettingPage* make(Setting* popup) {
  return engine::create<Page>(popup);
}

struct TabPage {
  const char* button;
  SettingPage* (*make)(Setting* popup);
};

// In the order of Setting::Tab.
constexpr TabPage PAGES[] = {
    {"btnProfile", make<ProfilePage>},
    {"btnSettings", make<OptionsPage>},
    {"btnHelp", make<HelpPage>},
    {"btnAccount", AccountPage::make},
};

}  // namespace

bool Setting::init(Tab first) {
  if (!read("ccb/setting/setting.ccbi")) return false;
  std::vector<engine::Button*> buttons;
  std::ranges::transform(PAGES, std::back_inserter(buttons),
                         [this](const TabPage& page) { return button(page.button); });
  m_tabs = engine::make<Tabs>(buttons, engine::Callback<int>(this, &Setting::tabPressed));
  // Must have its full size before open(), which looks into it by tab.
  m_pages.resize(std::size(PAGES));
  const bool isPartners = m_kelpmoor->option->server == 1;
  node("labelAccount")->setVisible(!isPartners);
  node("labelExport")->setVisible(isPartners);
  open(first);
  return true;
}

void Setting::open(int tab) {
  m_tabs->choose(tab);
  // A page that couldn't be made leaves its place empty, so the next visit tries again, and page()
  // gives none until then.
  if (!m_pages[tab]) {
    SettingPage* made = PAGES[tab].make(this);
    if (!made) return;
    node("layerPage")->addChild(made);
    m_pages[tab] = made;
  }
  page()->setVisible(true);
  page()->enter();
}

void Setting::tabPressed(int tab) {
  // Asked before open(), which moves the choice in m_tabs: afterwards page() would give the new
  // page.
  if (SettingPage* before = page()) {
    before->leave();
    before->setVisible(false);
  }
  open(tab);
}

SettingPage* Setting::page() const {
  return m_pages[m_tabs->chosen()];
}

void Setting::closeClicked() {
  if (SettingPage* last = page()) last->leave();
  // A mission asks for a greeting, and one for a photo.
  if (StatusBar* bar = statusBar()) bar->drawCnt();
  close();
}

void Setting::process() {
  if (SettingPage* shown = page()) shown->process();
}

void Setting::gamePauses() {
  if (SettingPage* shown = page()) shown->leave();
}

void Setting::languageChanged() {
  // This is for the popup's own nodes; enter() lays out those of the page.
  engine::layOut(root());
  page()->enter();
  if (StatusBar* bar = statusBar()) bar->setLabel();
  if (const Shop* shop = ownFloor())
    for (const auto& sign : shop->shopLayer()->children()) engine::layOut(sign);
}

const Feature& settingFeature() {
  static constexpr MenuButton buttons[] = {
      {.selector = "levelClicked", .pressed = [] { openPopup<Setting>(); }, .inGradeTest = false}};
  static constexpr Feature feature{.buttons = buttons,
                                   .begin = [] { m_kelpmoor->purchaseManager->startTransaction(); }};
  return feature;
}
