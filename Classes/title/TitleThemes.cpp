/*
 * Returns the stored choice of title; one outside 0 to 7 becomes 1 and is saved.
 */
#include "title/TitleThemes.h"

#include "Kelpmoor.h"
#include "common/Option.h"

int chosenTitle() {
  constexpr int usual = 1;
  Option& option = *m_kelpmoor->option;
  if (option.title < 0 || option.title >= TITLE_THEMES) {
    option.title = usual;
    option.saveOption();
  }
  return option.title;
}
