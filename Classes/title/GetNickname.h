#pragma once

#include "common/Popup.h"

class Request;
class Title;

// Asks a new player for the manager's name, and registers the account.
class GetNickname : public Popup {
 public:
  bool init(Title* title);
  void closeClicked() override;

 private:
  void confirmClicked();
  void registerUser();
  void onNumberKnown();
  void sendName();
  void onCompleteRegisterUser(const Request& answered);
  void startPlaying();

  engine::Weak<Title> m_title;
  bool m_isNumberOld = false;
};
