/*
 * Builds the bubble that opens beside a chat line and carries out what the player picks in it.
 * init() works out from the player's own role and the writer's role which choices apply, and lays
 * out just those. Promoting, demoting and removing go through a MemberChange, which gets changed()
 * as its callback, while visiting and deleting are handled here. The chat is held weakly, so it is
 * tested before each use.
 */
#include "franchise/FrChatItemPopup.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "franchise/FrChat.h"
#include "franchise/FrInfo.h"
#include "social/Visit.h"
#include "user/UserManager.h"

bool FrChatItemPopup::init(FrChat* chat, FrChatInfo* line, int role, float y) {
  m_chat = chat;
  m_line = line;
  const UserManager& users = *m_kelpmoor->userManager;
  const int own = users.frInfo->role;
  const bool isOwn = line->userId == player().userId;
  const bool isMember = role != LEFT && !isOwn;
  // A CEO may change any other member, a co-CEO only a plain member. Writers who have left, and
  // the player's own lines, offer no change of role at all.
  const bool mayChange = isMember && (own == CEO || (own == CO_CEO && role == MEMBER));

  const engine::Ref<FrUserInfo> writer = engine::make<FrUserInfo>();
  writer->userId = line->userId;
  writer->nickName = line->nickName;
  writer->role = role;
  m_change = engine::make<MemberChange>(*writer, engine::Callback<>(this, &FrChatItemPopup::changed));

  const engine::Vec2 beside{static_cast<float>(Kelpmoor::SCREEN_WIDTH - 420), y};
  if (!readBubble("ccb/franchise/frChatItemPopup.ccbi",
                  engine::Bindings()
                      .selector("promoteClicked", this, &FrChatItemPopup::promoteClicked)
                      .selector("demoteClicked", this, &FrChatItemPopup::demoteClicked)
                      .selector("kickoutClicked", this, &FrChatItemPopup::kickoutClicked)
                      .selector("visitClicked", this, &FrChatItemPopup::visitClicked)
                      .selector("deleteClicked", this, &FrChatItemPopup::deleteClicked),
                  beside))
    return false;
  label("labelNickname")->setText(line->nickName);
  label("labelPromote")
      ->setText(role == MEMBER ? tr("부대표로 승진", "Promote to Co-CEO")
                               : tr("대표로 승진", "Promote to CEO"));
  const std::pair<const char*, bool> buttons[] = {
      {"layerPromote", mayChange},
      {"layerDemote", mayChange && role == CO_CEO},
      {"layerKickout", mayChange},
      {"layerVisit", isMember},
      {"layerDelete", line->type == CHAT_TEXT && (isOwn || own == CEO)},
  };
  // One below the other, without gaps, and the bubble ends below the last one.
  constexpr float step = 44, around = 60;
  // The size follows from the number of visible choices. A CEO who taps a plain member's text line
  // gets promote, kickout, visit and delete: 4 * 44 + 60 = 236 high, with the rows at -44, -88,
  // -132 and -176.
  const auto count =
      static_cast<float>(std::ranges::count_if(buttons, &std::pair<const char*, bool>::second));
  node("sprBubble")->setSize({node("sprBubble")->size().width, count * step + around});
  node("layerChoices")->setY(count * step / 2);
  float place = -step;
  for (const auto& [layer, isThere] : buttons) {
    node(layer)->setVisible(isThere);
    node(layer)->setY(place);
    // A hidden row is placed too but doesn't move the place on, so the next visible row takes the
    // same spot and no gap is left.
    if (isThere) place -= step;
  }
  return true;
}

void FrChatItemPopup::changed() {
  if (m_chat) m_chat->askNow();
  closeClicked();
}

void FrChatItemPopup::visitClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  closeClicked();
  Visit::to(m_line->userId, VisitFrom::CLUB_CHAT);
}

void FrChatItemPopup::deleteClicked() {
  askPlayer(tr("채팅을 삭제하시겠어요?", "Do you want to delete the chat?"), this,
            &FrChatItemPopup::deleteLine, POPUP_CONFIRM);
}

void FrChatItemPopup::deleteLine() {
  if (m_chat) m_chat->deleteChat(m_line);
  closeClicked();
}
