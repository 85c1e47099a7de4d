#pragma once

#include "franchise/MemberChange.h"
#include "shop/BubblePopup.h"

class FrChat;
class FrChatInfo;

// What the player can do with a line of the chat and with its writer, whose role that is now.
class FrChatItemPopup : public BubblePopup {
 public:
  bool init(FrChat* chat, FrChatInfo* line, int role, float y);
  void lookAgain() override { changed(); }

 private:
  void promoteClicked() { m_change->promote(); }
  void demoteClicked() { m_change->demote(); }
  void kickoutClicked() { m_change->kickout(); }
  void changed();
  void visitClicked();
  void deleteClicked();
  void deleteLine();

  engine::Weak<FrChat> m_chat;
  engine::Ref<FrChatInfo> m_line;
  engine::Ref<MemberChange> m_change;
};
