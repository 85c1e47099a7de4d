/*
 * Slides the two menus in and out, passes presses of feature buttons on to their features, and
 * decides how much of the bars is visible. Opening one menu closes the other, so at most one of
 * m_mainMenuOpen and m_socialMenuOpen is true, and the bottom bar is hidden while a menu is out.
 * m_uiMode is the player's own choice of what to see; showMenus() and showCounters() respect it,
 * so that a window that closes doesn't bring back bars the player has hidden. Nodes are found by
 * name through find().
 */
#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "engine/node/Layout.h"
#include "event/EventManager2.h"
#include "shop/BubblePopup.h"
#include "shop/Feature.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/StatusBar.h"
#include "tutorial/TutorialManager.h"
#include "user/UserManager.h"

namespace {

void play(const engine::Node* menu, const char* timeline) {
  // A menu without timelines just doesn't move; the callers' flags change all the same.
  if (engine::Timelines* moves = engine::timelines(menu)) moves->play(timeline);
}

// Three cases: a button marked inTutorials is never refused, one without a first step is refused
// during any tutorial, and for the others the tutorial judges by the range of steps.
bool isRefused(const MenuButton& button) {
  if (button.inTutorials) return false;
  const TutorialManager& tutorial = *m_kelpmoor->tutorialManager;
  return button.firstStep < 0 ? tutorial.checkTutorial()
                              : tutorial.refuses(button.firstStep, button.lastStep);
}

// Compares the text of the selectors. The result points into the feature's own list and is null
// for an unknown selector.
const MenuButton* findButton(std::string_view selector) {
  for (const Feature* feature : features()) {
    const auto found = std::ranges::find(feature->buttons, selector, &MenuButton::selector);
    if (found != feature->buttons.end()) return &*found;
  }
  return nullptr;
}

}  // namespace

// --- Buttons of the features ---

void StatusBar::menuClicked(engine::Object* sender, engine::ButtonEvent) {
  // The cast is unchecked, so only buttons may be bound to this method.
  const MenuButton* button = findButton(static_cast<engine::Button*>(sender)->selector());
  const Restaurant* restaurant = m_shop ? m_shop->restaurant.get() : nullptr;
  // All refusals come before the sound and deletePopup(), so a refused press changes nothing.
  if (!button || !restaurant || isRefused(*button)) return;
  if (!button->inGradeTest && restaurant->isInGradeTest()) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // Before pressed(), so that a popup which the feature opens isn't the one removed.
  deletePopup();
  button->pressed();
}

HandPlace StatusBar::taught() const {
  const TutorialManager& tutorial = *m_kelpmoor->tutorialManager;
  // Two stages: the hand points at the button that opens the menu, and once the menu is out, at
  // the button inside it.
  if (tutorial.checkTutorial(rules::HIRE_CHEF) || tutorial.checkTutorial(rules::BUY_DECORATION))
    return find(m_mainMenuOpen ? "btnDeco" : "btnMain");
  if (tutorial.checkTutorial(rules::SEE_GRADES)) return find("btnGrade");
  if (tutorial.checkTutorial(rules::ASK_FOR_FRIENDSHIP))
    return find(m_socialMenuOpen ? "btnRecommend" : "btnSocial");
  return {};
}

HandPlace StatusBar::wayTo(const char* button) const {
  // An open menu covers the button, so the way leads first to that menu's own close button.
  return find(m_mainMenuOpen ? "btnMainClose" : m_socialMenuOpen ? "btnSocialClose" : button);
}

// --- The two menus, of which one is out ---

void StatusBar::mainOpenClicked() {
  if (m_kelpmoor->tutorialManager->refuses(rules::HIRE_CHEF, rules::BUY_DECORATION)) return;
  deletePopup();
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // Before the bottom bar is hidden below, because closing the other menu shows that bar again.
  if (m_socialMenuOpen) socialMenuClose();
  play(m_rightMenu, "menuOpen");
  m_mainMenuOpen = true;
  show(m_bottomMenu, false);
  showOfferInMenu();
}

// The menu advertises one offer at its place, as the closed one does.
void StatusBar::showOfferInMenu() const {
  const UserManager& user = *m_kelpmoor->userManager;
  const bool doubled = user.giftCard2xEvent;
  // The same ranking as in showOneOffer(); each offer excludes the ones after it, so at most one
  // of the three is visible.
  const bool vip = !doubled && player().vipLevelPopup == 1;
  show("sprCash2x", doubled);
  show("layerVip", vip);
  show("layerDiscount", !doubled && !vip && m_kelpmoor->eventManager2->checkEvent(EVENT_DECO_DISCOUNT));
}

void StatusBar::mainCloseClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  mainMenuClose();
}

// Makes no sound, so that code can close the menu as part of another action; mainCloseClicked()
// and closeMenus() add it.
void StatusBar::mainMenuClose() {
  play(m_rightMenu, "menuClose");
  m_mainMenuOpen = false;
  show(m_bottomMenu, true);
  for (const char* offer : {"sprCash2x", "layerVip", "layerDiscount"}) show(offer, false);
}

void StatusBar::socialOpenClicked() {
  if (m_kelpmoor->tutorialManager->refuses(rules::ASK_FOR_FRIENDSHIP)) return;
  deletePopup();
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // Here too the other menu goes first, since its closing shows the bottom bar.
  if (m_mainMenuOpen) mainMenuClose();
  play(m_leftMenu, "menuOpen");
  m_socialMenuOpen = true;
  show(m_bottomMenu, false);
}

void StatusBar::socialCloseClicked() {
  deletePopup();
  m_kelpmoor->qtUtil->playEffect("pop_out");
  socialMenuClose();
}

void StatusBar::socialMenuClose() {
  play(m_leftMenu, "menuClose");
  m_socialMenuOpen = false;
  show(m_bottomMenu, true);
}

void StatusBar::closeMenus() {
  if (!m_mainMenuOpen && !m_socialMenuOpen) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // One call is enough, as both menus are never out together.
  m_mainMenuOpen ? mainMenuClose() : socialMenuClose();
}

// --- How much is shown around and on the map ---

// Who has hidden the bars sees this button also while they place something or take a grade test, when the
// bars stay away.
void StatusBar::uiClicked() {
  if (m_shop->restaurant->isBusy()) return;
  deletePopup();
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // Goes round through the modes: 0, 1, 2 and back to 0.
  showUi(static_cast<UiMode>((m_uiMode + 1) % 3));
}

void StatusBar::showUi(UiMode mode) {
  m_uiMode = mode;
  show("sprUiOff", mode == UI_ALL);
  show("sprAllOff", mode == UI_MAP);
  show("sprUiOn", mode == UI_BARE);
  // The bottom bar isn't in this list and stays as it is in every mode.
  for (engine::Node* menu : {m_rightMenu.get(), m_leftMenu.get(), m_topMenu.get(), m_eventMenu.get()})
    show(menu, mode == UI_ALL);
  // UI_MAP leaves the balloons alone: coming from UI_ALL they are still on. UI_BARE turns them off
  // and UI_ALL on again.
  if (mode != UI_MAP) m_shop->restaurant->enableBalloons(mode == UI_ALL);
}

void StatusBar::showMenuLayer(bool visible) const {
  show(m_menuLayer, visible);
}

void StatusBar::showMenus(bool visible) const {
  // Also the button that brings the rest back: the window that a mode began in may have hidden it.
  if (visible || m_uiMode == UI_ALL) showMenuLayer(visible);
  // In the other modes the player has hidden these, and they stay so: in UI_MAP, showMenus(true)
  // brings back the menu layer only.
  if (m_uiMode != UI_ALL) return;
  show(m_topMenu, visible);
  show("layerMiddle", visible);
  show("layerUi", visible);
}

void StatusBar::showCounters() const {
  if (m_uiMode == UI_ALL) show(m_topMenu, true);
}

void StatusBar::setTopMenuTouchEnabled(bool on) const {
  for (const char* name : {"btnLevel", "btnGold", "btnCash", "btnDiamond", "btnGacha", "btnGiftCard", "btnSp",
                           "btnCoupon", "btnGrade", "btnAchievement", "btnMission"}) {
    // Turning touch on doesn't enable a button without a handler.
    if (auto* button = find<engine::Button>(name)) button->setEnabled(on && button->handler());
  }
}
