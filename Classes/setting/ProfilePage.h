#pragma once

#include "engine/input/EditBox.h"
#include "setting/Departure.h"
#include "setting/SettingPage.h"

class Request;
class Setting;

// Who the player is: name, picture, greeting, and how far the restaurant has come.
class ProfilePage : public SettingPage {
 public:
  bool init(Setting* popup);
  void process() override;

  // The player's picture, as others see it.
  void drawLogo() const;
  // The manager has a new name, and the next one has to wait.
  void setNickname();

 private:
  void refresh() override;
  void drawTimer(int seconds) const;
  int secondsUntilNewName() const;

  void greetingClicked();
  void onSaveGreetingCompleted(const Request& answered);
  void nameClicked();
  void photoClicked();
  void vipClicked();
  void attendanceClicked();

  const engine::Ref<Departure> m_departure = engine::make<Departure>();
  std::string m_savedGreeting;
  int m_secondsLeft = -1;  // until a new name, as it shows
  int m_likes = 0;         // as they show
};
