/*
 * Builds one row of the chat list from a line, fades in a line that has just come, and passes taps
 * on to the chat. The row only displays the line, apart from clearing its isNew mark.
 */
#include "franchise/FrChatItem.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "Kelpmoor.h"
#include "common/Age.h"
#include "common/QtGraphics.h"
#include "common/Text.h"
#include "engine/node/Shapes.h"
#include "franchise/FrChat.h"
#include "franchise/FrInfo.h"

namespace {

// From 127 in steps of 2, the fade takes (255 - 127) / 2 = 64 updates.
constexpr int OPAQUE = 255, FADED = 127, FADE_STEP = 2;

engine::Color colorOf(FrChatInfo::Mood mood) {
  switch (mood) {
    case FrChatInfo::Mood::OWN:
      return {151, 217, 255};
    case FrChatInfo::Mood::GOOD:
      return {151, 226, 24};
    case FrChatInfo::Mood::SAD:
      return {255, 209, 221};
    default:
      return engine::WHITE;
  }
}

}  // namespace

bool FrChatItem::init(FrChat* chat, FrChatInfo* line) {
  m_chat = chat;
  m_line = line;
  if (!readBelow(this, "ccb/franchise/frChatItem.ccbi",
                 engine::Bindings().selector("backClicked", this, &FrChatItem::backClicked)))
    return false;
  setSize(root()->size());
  label("labelNickname")
      ->setText(line->isOfClub() ? tr("프랜차이즈", "Franchise")
                                 : line->nickName + " (" + clubRoleName(line->role) + ")");
  tellAge(label("labelMinute"), line->creTime, &QtUtil::getMinutesAgo2);
  drawMessage();
  if (const char* picture = line->getPicture())
    m_kelpmoor->qtGraphics->drawImage(picture, 0, 0, node("layerPicture"));
  // The mark is cleared at once, so a row made again for the same line, after scrolling or a
  // refill, stands there without fading.
  if (std::exchange(line->isNew, false)) {
    m_opacity = FADED;
    startUpdate();
  }
  return true;
}

// A long line is written smaller. Whatever doesn't fit then, such as letters as wide as a line or marks that
// pile up on one, ends where its room does: others stand above and below it.
void FrChatItem::drawMessage() {
  constexpr float smallest = 14;
  engine::Label* message = label("labelMessage");
  message->setText(m_line->getText());
  message->setColor(colorOf(m_line->getMood()));
  while (!message->fits() && message->fontSize() > smallest) message->setFontSize(message->fontSize() - 1);
  const auto [width, height] = message->size();
  auto* room = engine::create<engine::ClipNode>(
      std::vector<engine::Vec2>{{0, 0}, {width, 0}, {width, height}, {0, height}}, false);
  // The label's position is the middle of its left edge, while the clipping area starts at its
  // lower left corner, hence half the height down. Inside it the label goes up by the same half
  // and so stays where it was on the screen.
  room->setPosition(message->position().x, message->position().y - height / 2);
  message->parent()->addChild(room);
  message->setPosition(0, height / 2);
  room->addChild(message);
}

void FrChatItem::update(float /*seconds*/) {
  m_opacity = std::min(m_opacity + FADE_STEP, OPAQUE);
  button("btnBack")->setOpacity(static_cast<std::uint8_t>(m_opacity));
  // Without this the finished row would go on being updated every frame.
  if (m_opacity == OPAQUE) stopUpdate();
}

void FrChatItem::backClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!m_tap.hear(sender, event) || !m_chat) return;
  // The chat gets the height of the row's middle on the screen and keeps it for the menu, which
  // opens only after the server has answered.
  m_chat->chatItemClicked(m_line, toScreen({0, size().height / 2}).y);
}
