#pragma once

#include "common/LayoutNodes.h"
#include "common/ListTap.h"
#include "engine/input/ListView.h"

class FrChat;
class FrChatInfo;

// A line of the club's chat. One that has just come fades in.
class FrChatItem : public engine::ListCell, LayoutNodes {
 public:
  bool init(FrChat* chat, FrChatInfo* line);
  void update(float seconds) override;

 private:
  void drawMessage();
  void backClicked(engine::Object* sender, engine::ButtonEvent event);

  engine::Weak<FrChat> m_chat;
  engine::Ref<FrChatInfo> m_line;
  int m_opacity = 255;
  ListTap m_tap;
};
