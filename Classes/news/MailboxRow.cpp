/*
 * Loads the layout of a mailbox row, fills in its texts and passes an accepted press on to the
 * derived row's getClicked(). In each process() the row asks isClaimed() and switches its button
 * off once that is true.
 */
#include "news/MailboxRow.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "news/News.h"

bool MailboxRow::read(News* mailbox, const std::string& title, const std::string& content) {
  m_mailbox = mailbox;
  if (!ListRow::read("ccb/news/presentItem.ccbi",
                     engine::Bindings().selector("getClicked", this, &MailboxRow::buttonPressed)))
    return false;
  label("labelTop")->setText(title);
  label("labelBottom")->setText(content);
  // Both stay hidden unless something shows them after read().
  for (const char* known : {"labelTime", "layerCountdown"}) node(known)->setVisible(false);
  return true;
}

// Also where another row, which has gone since, was pressed for it.
void MailboxRow::process() {
  if (isClaimed()) setClaimable(false);
}

void MailboxRow::claimed(int& waiting) const {
  // Stops at 0, so the number on the tab can't become negative.
  waiting = std::max(waiting - 1, 0);
  // The reference is weak: the mailbox may have closed before the claim is through.
  if (m_mailbox) m_mailbox->drawCnt();
}

void MailboxRow::buttonPressed(engine::Object* sender, engine::ButtonEvent event) {
  if (!m_tap.hear(sender, event)) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  getClicked();
}
