/*
 * Draws the player's options as on and off pictures and changes them when their buttons are
 * clicked. Two tables tie each selector to its button, and for switches to the field of Option, so
 * that one handler serves all switches and another all seasons. Switches and the language change
 * the options in memory at once but are saved and sent to the server in leave(); a season is saved
 * in its own handler.
 */
#include "setting/OptionsPage.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "Kelpmoor.h"
#include "common/Option.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "setting/ChangeTitle.h"
#include "setting/Setting.h"
#include "shop/MyShop.h"
#include "title/TitleThemes.h"
#include "user/UserManager.h"

namespace {

// The place of winterClicked in SEASONS, counted from 0.
constexpr int WINTER = 3;

struct Switch {
  const char* selector;
  const char* button;
  // The field that the switch turns, 1 for on and 0 for off.
  int Option::*value;
};

constexpr Switch SWITCHES[] = {
    {"notiClicked", "btnNoti", &Option::noti},
    {"foodNotiClicked", "btnFoodNoti", &Option::foodNoti},
    {"socialNotiClicked", "btnSocialNoti", &Option::socialNoti},
    {"etcNotiClicked", "btnEtcNoti", &Option::etcNoti},
    {"serverTouchClicked", "btnServerTouch", &Option::serverTouch},
    {"foodtableAlertClicked", "btnFoodtableAlert", &Option::foodtableAlert},
    {"interiorTouchClicked", "btnInteriorTouch", &Option::interiorTouch},
    {"friendInteriorTouchClicked", "btnFriendInteriorTouch", &Option::friendInteriorTouch},
    {"musicClicked", "btnMusic", &Option::music},
    {"soundEffectClicked", "btnSoundEffect", &Option::soundEffect},
    {"cashierClicked", "btnCashier", &Option::soundCashier},
    {"friendRequestClicked", "btnFriendRequest", &Option::friendRequest},
    {"snowClicked", "btnSnow", &Option::snow},
};

struct Season {
  const char* selector;
  const char* button;
};

// As Option::season counts them.
constexpr Season SEASONS[] = {
    {"springClicked", "btnSpring"},
    {"summerClicked", "btnSummer"},
    {"fallClicked", "btnFall"},
    {"winterClicked", "btnWinter"},
};

// Must be given a button, since the cast is not checked.
const std::string& selectorOf(const engine::Object* pressed) {
  return static_cast<const engine::Button*>(pressed)->selector();
}

Option& option() {
  return *m_kelpmoor->option;
}

// What is seen and heard of it at once.
void follow(int Option::*value) {
  if (value == &Option::music) {
    option().music ? m_kelpmoor->qtUtil->resumeSound() : m_kelpmoor->qtUtil->pauseSound();
  }
  if (value == &Option::snow) {
    option().snow ? m_kelpmoor->myShop->startSnow() : m_kelpmoor->myShop->stopSnow();
  }
}

}  // namespace

bool OptionsPage::init(Setting* popup) {
  m_popup = popup;
  engine::Bindings bindings;
  // Every switch has the same handler; switchClicked() finds out by the selector which one was
  // pressed.
  for (const Switch& one : SWITCHES) bindings.selector(one.selector, this, &OptionsPage::switchClicked);
  for (const Season& season : SEASONS) bindings.selector(season.selector, this, &OptionsPage::seasonClicked);
  return readBelow(this, "ccb/setting/setting_sound_2.ccbi",
                   bindings.selector("koreanClicked", this, &OptionsPage::languageClicked)
                       .selector("englishClicked", this, &OptionsPage::languageClicked)
                       .selector("titleClicked", this, &OptionsPage::titleClicked));
}

void OptionsPage::refresh() {
  // Exactly 1 counts as on; another value shows the off picture.
  for (const Switch& one : SWITCHES) setSprite(one.button, option().*one.value == 1);
  for (int season = 0; season < std::ssize(SEASONS); ++season)
    setSprite(SEASONS[season].button, option().season == season);
  // The snow switch is offered only in winter.
  node("layerSnow")->setVisible(option().season == WINTER);
  setSprite("btnKorean", m_kelpmoor->isKorean());
  setSprite("btnEnglish", !m_kelpmoor->isKorean());
  drawTitle();
}

void OptionsPage::setSprite(const char* name, bool on) const {
  // Both states get the same picture, so that the button does not show the other one while it is
  // held down.
  for (const auto state : {engine::Button::State::Normal, engine::Button::State::Pressed})
    button(name)->setPicture(state, on ? "ui/04SET/SET_BTN_on.png" : "ui/04SET/SET_BTN_off.png");
}

void OptionsPage::drawTitle() const {
  m_kelpmoor->qtGraphics->setSprite(sprite("sprTitle"), "title/title_" + itoa(chosenTitle()) + "_small.png");
}

void OptionsPage::switchClicked(engine::Object* sender, engine::ButtonEvent) {
  const auto* pressed = std::ranges::find(SWITCHES, selectorOf(sender), &Switch::selector);
  if (pressed == std::end(SWITCHES)) return;
  int& value = option().*pressed->value;
  value = value == 1 ? 0 : 1;
  setSprite(pressed->button, value == 1);
  m_isChanged = true;
  // Each click flips this, so that two clicks, which bring back the old value, cancel out and
  // leave() has no paths to check.
  if (pressed->value == &Option::foodtableAlert) m_warnsOtherwise = !m_warnsOtherwise;
  follow(pressed->value);
  // After the switch, so that it is heard only by those who want to hear effects.
  m_kelpmoor->qtUtil->playEffect("pop_out");
}

void OptionsPage::seasonClicked(engine::Object* sender, engine::ButtonEvent) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  const auto* pressed = std::ranges::find(SEASONS, selectorOf(sender), &Season::selector);
  // The distance from the table's start is the season's number: fallClicked is third, so it gives
  // 2. init() binds this handler to selectors from SEASONS alone, so one is found.
  option().season = static_cast<int>(pressed - SEASONS);
  option().saveOption();
  refresh();
  MyShop& shop = *m_kelpmoor->myShop;
  option().season == WINTER ? shop.startSnow() : shop.stopSnow();
  shop.changeBackground();
}

// There are two, so either button stands for the other one.
void OptionsPage::languageClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // Korean now gives 1 for English, English gives 0.
  option().lang = m_kelpmoor->isKorean() ? 1 : 0;
  m_isChanged = true;
  m_popup->languageChanged();
}

void OptionsPage::titleClicked() {
  openPopup<ChangeTitle>(this);
}

void OptionsPage::leave() {
  // The flag is reset as it is read, so that leaving again without a change saves and sends
  // nothing.
  if (std::exchange(m_isChanged, false)) {
    option().saveOption();
    m_kelpmoor->userManager->setSettings();
  }
  if (std::exchange(m_warnsOtherwise, false)) m_kelpmoor->getShop()->checkPath();
}
