#pragma once

#include "common/Popup.h"

class OptionsPage;

// The eight pictures that the game can greet with.
class ChangeTitle : public Popup {
 public:
  bool init(OptionsPage* page);
  void changeTitle(int theme);
  void viewTitle(int theme);

 private:
  // The buttons of all themes in their order.
  void checkClicked(engine::Object* sender, engine::ButtonEvent event);
  void viewClicked(engine::Object* sender, engine::ButtonEvent event);
  void drawCheck() const;

  engine::Weak<OptionsPage> m_page;
};

// The whole title screen of a theme.
class PreviewTitle : public Popup {
 public:
  bool init(int theme);
};
