#pragma once

#include <map>
#include <string>
#include <utility>

#include "engine/Host.h"

class Kelpmoor;

// Through this the host starts the game and tells it that the app goes to the background or comes back.
class AppDelegate : public engine::Application {
 public:
  AppDelegate();
  ~AppDelegate() override;

  bool launched() override;
  void enterBackground() override;
  void enterForeground() override;
  void visibleSizeChanged() override;
  std::map<std::string, std::string> state() const override;

  // What else a phone may tell the game: where messages from outside reach it, and an error of its own.
  void setDeviceToken(std::string token) { m_deviceToken = std::move(token); }
  const std::string& deviceToken() const { return m_deviceToken; }
  void setError(const std::string& message, const std::string& detail) { m_error = message + " " + detail; }
  const std::string& error() const { return m_error; }
  // Only other phones ask the player before they give the id for advertisements.
  void requestIDFA() const {}
  // Another start at the title, for the scheduler.
  void gotoTitle(float = 0);

 private:
  engine::Ref<Kelpmoor> m_root;
  std::string m_deviceToken;
  std::string m_error;
};
