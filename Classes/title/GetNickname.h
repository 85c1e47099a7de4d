#pragma once

#include "common/QtLayer.h"
#include "engine/input/Button.h"

namespace engine {
class EditBox;
}
class Title;

// Asks a new player for the manager's name, and registers the account.
class GetNickname : public QtLayer {
 public:
  bool init(Title* title);
  void backKeyClicked() override;

 private:
  void confirmClicked(engine::Object* sender, engine::ButtonEvent event);
  void closeClicked(engine::Object* sender, engine::ButtonEvent event);
  void registerUser();
  void onCompleteRegisterUser(bool ok);
  void startPlaying();

  Title* m_title = nullptr;  // the parent
  engine::Weak<engine::EditBox> m_name;
};
