#pragma once

#include "common/QtLayer.h"
#include "engine/input/Button.h"

class Title;

// Lets the player change between the game's own server and the Kakao server.
class SelectServer : public QtLayer {
 public:
  bool init(Title* title);
  void backKeyClicked() override;

 private:
  void server1Clicked(engine::Object* sender, engine::ButtonEvent event);
  void server2Clicked(engine::Object* sender, engine::ButtonEvent event);
  void closeClicked(engine::Object* sender, engine::ButtonEvent event);
  void choose(int server);
  void drawChoice();

  Title* m_title = nullptr;  // the parent
  int m_serverBefore = 0;
  engine::Weak<engine::Node> m_sprServer1;
  engine::Weak<engine::Node> m_sprServer2;
};
