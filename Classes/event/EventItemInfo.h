#pragma once

#include "event/EventInfo.h"
#include "news/MailboxRow.h"

// An event's reward in the mailbox. Some wait for a level.
class EventItemInfo : public MailboxRow {
 public:
  bool init(News* mailbox, EventInfo* event);
  void process() override;

 private:
  void getClicked() override;
  bool isClaimed() const override { return m_event->claimed; }
  void onGetRewardCompleted();

  engine::Ref<EventInfo> m_event;
};
