#pragma once

#include <map>
#include <string>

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

 private:
  engine::Ref<Kelpmoor> m_root;
};
