#pragma once

#include "news/MailboxRow.h"
#include "present/PresentInfo.h"

// A present in the mailbox: who sent it, and when.
class PresentItemInfo : public MailboxRow {
 public:
  bool init(News* mailbox, PresentInfo* present);

 private:
  void drawPicture() const;
  void getClicked() override;
  bool isClaimed() const override { return m_present->claimed; }
  void onGetPresentCompleted();

  engine::Ref<PresentInfo> m_present;
};
