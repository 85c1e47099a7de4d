/*
 * A mailbox row for an event's reward, with a countdown if the event runs out. A click goes
 * through the level, then the kind of claim, and then to the server; the answer marks the event as
 * claimed in the manager and in the row.
 */
#include "event/EventItemInfo.h"

#include "Kelpmoor.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "event/EventManager.h"
#include "user/Claim.h"
#include "user/UserInfo.h"

namespace {

constexpr engine::Color TOO_EARLY{232, 87, 63};

}  // namespace

bool EventItemInfo::init(News* mailbox, EventInfo* event) {
  // Set before read, since isClaimed looks into it.
  m_event = event;
  if (!read(mailbox, tr(event->title.c_str(), event->title2.c_str()), event->getName())) return false;
  event->reward.draw(PICTURE, PICTURE_SIZE, node("layerReward"));
  // A reward already claimed keeps its normal colours, even if the level is too low.
  if (!event->claimed && !event->hasLevel()) {
    for (const char* text : {"labelTop", "labelBottom"}) label(text)->setColor(TOO_EARLY);
  }
  node("layerCountdown")->setVisible(event->eventType > 0);
  // Fills in the countdown now instead of at the next step.
  process();
  return true;
}

void EventItemInfo::process() {
  MailboxRow::process();
  if (m_event->eventType > 0)
    drawTimer(static_cast<double>(m_event->startTime), static_cast<double>(m_event->endTime));
}

// The level is tested first, so a row with nothing to claim also explains the level that it lacks.
void EventItemInfo::getClicked() {
  if (!m_event->hasLevel()) {
    return tell(m_event->levelType == EventInfo::RESTAURANT_LEVEL
                    ? tr("{} 레벨에서 받을 수 있습니다.\n현재 매장 레벨은 {} 레벨입니다.",
                         "You can get the gift at level {}.\nYour current level is {}.", m_event->level,
                         player().level)
                    : tr("{} 소셜 레벨에서 받을 수 있습니다.\n현재 소셜 레벨은 {} 레벨입니다.",
                         "You can get the gift at social level {}.\nYour current social level is {}.",
                         m_event->level, player().socialLevel));
  }
  if (m_event->receiveType == EventInfo::NOTHING_TO_CLAIM) return setClaimable(false);
  // A kind other than REWARD goes in with an empty reward, yet the server is still asked.
  claim(
      m_event->receiveType == EventInfo::REWARD ? m_event->reward : Reward(),
      [this] { return m_kelpmoor->eventManager->getEventReward(m_event); }, this,
      &EventItemInfo::onGetRewardCompleted);
}

void EventItemInfo::onGetRewardCompleted() {
  m_kelpmoor->eventManager->claimed(m_event->eventId);
  claimed(player().newCnt.event);
}
