#pragma once

#include <vector>

#include "common/Popup.h"
#include "common/Tabs.h"

class SettingPage;

// What the player looks up and chooses about themselves and the game. Each tab has a page of its own;
// Setting.cpp lists them.
class Setting : public Popup {
 public:
  enum Tab { PROFILE, OPTIONS, HELP, ACCOUNT };

  bool init(Tab first = PROFILE);
  void closeClicked() override;
  void process() override;
  void gamePauses() override;

  // The player reads everything in another language from now on.
  void languageChanged();

 private:
  void open(int tab);
  void tabPressed(int tab);
  SettingPage* page() const;  // that is in sight

  engine::Ref<Tabs> m_tabs;
  std::vector<engine::Weak<SettingPage>> m_pages;  // by tab; none where the player hasn't been yet
};
