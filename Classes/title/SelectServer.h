#pragma once

#include "common/Popup.h"

class Title;

// Lets the player change between the game's own server and the Kakao server.
class SelectServer : public Popup {
 public:
  bool init(Title* title);
  void closeClicked() override;

 private:
  void server1Clicked() { choose(0); }
  void server2Clicked() { choose(1); }
  void choose(int server);
  void drawChoice() const;

  engine::Weak<Title> m_title;
  int m_serverBefore = 0;
};
