/*
 * Slides the two side menus in and out, steps through how much is drawn around the map, and drops
 * clicks that the tutorial doesn't want yet. Opening one menu closes the other first, and
 * m_mainMenuOpen and m_socialMenuOpen record which is out. The bottom menu hides as a side menu
 * opens and comes back as it closes. setTutorialPointer reads the two flags, so it has to run
 * after they are set. hideMenus and showMenus act only while m_uiMode is UI_ALL.
 */
#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "deco/Cleaner.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "deco/TogoTable.h"
#include "event/EventManager2.h"
#include "shop/MyShop.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/TutorialPointer.h"
#include "user/UserManager.h"

namespace {

// A menu without timelines just doesn't move; the callers set their open flag all the same.
void play(const engine::Node* menu, const char* timeline) {
  if (engine::Timelines* moves = engine::timelines(menu)) moves->play(timeline);
}

// Null is allowed, so callers can pass parts that a layout lacks.
void show(engine::Node* node, bool visible) {
  if (node) node->setVisible(visible);
}

}  // namespace

// --- The tutorial's say ---

bool MyShop::checkTutorial() {
  if (!m_kelpmoor->tutorialManager->isRunning()) return false;
  m_kelpmoor->showAlert(this, POPUP_CONFIRM,
                        tr("먼저 튜토리얼을 끝내야 합니다.", "You need to finish the tutorial."), {});
  return true;
}

// True when the click must be dropped. At an allowed step none_of is false and no alert comes up;
// at step 10 a click that allows 6 and 7 goes on to checkTutorial, which shows the alert. Once the
// tutorial no longer runs, checkTutorial returns false and nothing is refused.
bool MyShop::refusedByTutorial(std::initializer_list<int> allowedSteps) {
  const TutorialManager& tutorial = *m_kelpmoor->tutorialManager;
  return std::ranges::none_of(allowedSteps, [&](int step) { return tutorial.checkTutorial(step); }) &&
         checkTutorial();
}

// The hand shows the way into the menu, and there to the button.
void MyShop::setTutorialPointer() {
  const TutorialManager& tutorial = *m_kelpmoor->tutorialManager;
  engine::Button* button = nullptr;
  if (tutorial.checkTutorial(6) || tutorial.checkTutorial(7)) {
    button = m_mainMenuOpen ? m_hud.btnDeco : m_hud.btnMain;
  } else if (tutorial.checkTutorial(10)) {
    button = m_socialMenuOpen ? m_hud.btnRecommend : m_hud.btnSocial;
  }
  if (!button) return;
  m_kelpmoor->tutorialPointer()->showPointer(button, button->size().width / 2, button->size().height / 2);
}

// --- The two menus, of which one is out ---

void MyShop::mainOpenClicked(engine::Object*, engine::ButtonEvent) {
  if (refusedByTutorial({6, 7})) return;
  deletePopup();
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // Has to come before the bottom menu is hidden below, because socialMenuClose shows it again.
  if (m_socialMenuOpen) socialMenuClose();
  play(m_rightMenu, "menuOpen");
  m_mainMenuOpen = true;
  show(m_bottomMenu, false);
  showOfferInMenu();
  setTutorialPointer();
}

// The menu advertises one offer at its place, as the closed one does.
void MyShop::showOfferInMenu() {
  const UserManager& user = *m_kelpmoor->userManager;
  // The doubled event wins over VIP, and VIP over the discount, so at most one is visible: with
  // giftCard2xEvent set and vipLevelPopup[1] at 1 only sprCash2x shows.
  const bool doubled = user.giftCard2xEvent;
  const bool vip = !doubled && user.userInfo->vipLevelPopup[1] == 1;
  show(m_hud.sprCash2x, doubled);
  show(m_hud.layerVip, vip);
  show(m_hud.layerDiscount, !doubled && !vip && m_kelpmoor->eventManager2->checkEvent(EVENT_DECO_DISCOUNT));
}

void MyShop::mainCloseClicked(engine::Object*, engine::ButtonEvent) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  mainMenuClose();
  setTutorialPointer();
}

void MyShop::mainMenuClose() {
  play(m_rightMenu, "menuClose");
  m_mainMenuOpen = false;
  show(m_bottomMenu, true);
  show(m_hud.sprCash2x, false);
  show(m_hud.layerVip, false);
  show(m_hud.layerDiscount, false);
}

void MyShop::socialOpenClicked(engine::Object*, engine::ButtonEvent) {
  if (refusedByTutorial({10})) return;
  deletePopup();
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (m_mainMenuOpen) mainMenuClose();
  play(m_leftMenu, "menuOpen");
  m_socialMenuOpen = true;
  show(m_bottomMenu, false);
  setTutorialPointer();
}

void MyShop::socialCloseClicked(engine::Object*, engine::ButtonEvent) {
  deletePopup();
  m_kelpmoor->qtUtil->playEffect("pop_out");
  socialMenuClose();
  setTutorialPointer();
}

void MyShop::socialMenuClose() {
  play(m_leftMenu, "menuClose");
  m_socialMenuOpen = false;
  show(m_bottomMenu, true);
}

// --- How much is shown around and on the map ---

void MyShop::uiClicked(engine::Object*, engine::ButtonEvent) {
  deletePopup();
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // Steps through the values 0, 1 and 2, and from 2 back to 0.
  showUi(static_cast<UiMode>((m_uiMode + 1) % 3));
}

void MyShop::showUi(UiMode mode) {
  m_uiMode = mode;
  show(m_hud.sprUiOff, mode == UI_ALL);
  show(m_hud.sprAllOff, mode == UI_MAP);
  show(m_hud.sprUiOn, mode == UI_BARE);
  for (engine::Node* menu : {m_rightMenu.get(), m_leftMenu.get(), m_topMenu.get(), m_eventMenu.get()}) {
    show(menu, mode == UI_ALL);
  }
  // UI_MAP leaves the balloons as the mode before had them.
  if (mode != UI_MAP) enableBalloons(mode == UI_ALL);
}

void MyShop::enableBalloons(bool on) {
  // Switches only the floor that getShop returns: enterDeco turns an item's balloon off, exitDeco
  // turns it on again.
  const Shop* floor = getShop();
  const auto enable = [on](const auto& items) {
    for (const auto& item : items) on ? item->exitDeco() : item->enterDeco();
  };
  enable(floor->ovenList);
  enable(floor->foodTableList);
  enable(floor->floorAccList);
  enable(floor->cleanerList);
  enable(floor->togoTableList);
}

void MyShop::hideMenus() {
  if (m_uiMode != UI_ALL) return;
  show(m_menuLayer, false);
  show(m_topMenu, false);
  show(m_hud.layerUi, false);
}

void MyShop::showMenus() {
  // In the other modes showUi has hidden the top menu, and it must not come back here.
  if (m_uiMode != UI_ALL) return;
  show(m_menuLayer, true);
  show(m_topMenu, true);
  show(m_hud.layerUi, true);
}

void MyShop::setTopMenuTouchEnabled(bool on) {
  for (engine::Button* button :
       {m_hud.btnLevel.get(), m_hud.btnGold.get(), m_hud.btnCash.get(), m_hud.btnDiamond.get(),
        m_hud.btnGacha.get(), m_hud.btnGiftCard.get(), m_hud.btnSp.get(), m_hud.btnCoupon.get(),
        m_hud.btnGrade.get(), m_hud.btnAchievement.get(), m_hud.btnMission.get()}) {
    // A button without a handler stays disabled, even when the rest are switched on.
    if (button) button->setEnabled(on && button->handler());
  }
}
