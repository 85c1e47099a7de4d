/*
 * Lets the player choose the theme of the title screen and look at each beforehand. All themes
 * share one handler for checking and one for viewing, and the pressed button's selector tells
 * which theme is meant. A choice is saved at once, without a confirmation. selector and themeOf
 * have to agree on the names, which count from 1 while themes count from 0.
 */
#include "setting/ChangeTitle.h"

#include <array>
#include <string>

#include "Kelpmoor.h"
#include "common/Option.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "setting/OptionsPage.h"
#include "title/TitleThemes.h"

namespace {

std::string selector(const char* action, int theme) {
  return action + itoa(theme + 1) + "Clicked";
}

int themeOf(const engine::Object* pressed, const char* action) {
  const std::string& name = static_cast<const engine::Button*>(pressed)->selector();
  // Tries the names in turn: "check3Clicked" matches at theme 2. A name that matches none gives
  // TITLE_THEMES, which changeTitle turns away.
  int theme = 0;
  while (theme < TITLE_THEMES && name != selector(action, theme)) ++theme;
  return theme;
}

}  // namespace

bool ChangeTitle::init(OptionsPage* page) {
  m_page = page;
  // Checks fill the first half and views the second. The names stay alive here until read is done
  // with the bindings.
  std::array<std::string, 2 * TITLE_THEMES> names;
  engine::Bindings bindings;
  for (int theme = 0; theme < TITLE_THEMES; ++theme) {
    bindings.selector(names[theme] = selector("check", theme), this, &ChangeTitle::checkClicked);
    bindings.selector(names[TITLE_THEMES + theme] = selector("view", theme), this, &ChangeTitle::viewClicked);
  }
  if (!read("ccb/setting/setting_title.ccbi", bindings)) return false;
  drawCheck();
  return true;
}

void ChangeTitle::checkClicked(engine::Object* sender, engine::ButtonEvent) {
  changeTitle(themeOf(sender, "check"));
}

void ChangeTitle::viewClicked(engine::Object* sender, engine::ButtonEvent) {
  viewTitle(themeOf(sender, "view"));
}

void ChangeTitle::changeTitle(int theme) {
  Option& option = *m_kelpmoor->option;
  // The present theme is turned away too, which spares saving and redrawing.
  if (theme < 0 || theme >= TITLE_THEMES || theme == option.title) return;
  option.title = theme;
  option.saveOption();
  if (m_page) m_page->drawTitle();
  drawCheck();
}

void ChangeTitle::drawCheck() const {
  const int theme = chosenTitle();
  // Four themes to a row, with rows going down: theme 5 is in column 1 of row 1, at 498 and 295.
  node("sprCheck")
      ->setPosition(static_cast<float>(theme % 4 * 264 + 234), static_cast<float>(595 - theme / 4 * 300));
}

void ChangeTitle::viewTitle(int theme) {
  openPopup<PreviewTitle>(theme);
}

// Shows one theme by itself and leaves the saved choice alone.
bool PreviewTitle::init(int theme) {
  if (!read("ccb/setting/setting_title_preview.ccbi")) return false;
  m_kelpmoor->qtGraphics->drawTitle(node("layerTitle"), theme);
  return true;
}
