#pragma once

#include "engine/input/Button.h"
#include "setting/SettingPage.h"

class Setting;

// What the player can switch on and off, the season, the language and the title's picture.
class OptionsPage : public SettingPage {
 public:
  bool init(Setting* popup);
  // Saves what has been switched, here and at the server.
  void leave() override;
  // The small picture of the chosen title.
  void drawTitle() const;

 private:
  void refresh() override;
  void setSprite(const char* button, bool on) const;

  void switchClicked(engine::Object* sender, engine::ButtonEvent event);
  void seasonClicked(engine::Object* sender, engine::ButtonEvent event);
  void languageClicked();
  void titleClicked();

  engine::Weak<Setting> m_popup;
  bool m_isChanged = false;
  bool m_warnsOtherwise = false;  // of food tables that nobody can reach
};
