/*
 * Closes what is open, one step a round, and gives up after ten rounds.
 */
#include "tests/play/Hands.h"

#include "Kelpmoor.h"
#include "common/Popup.h"

void Hands::closeAll() const {
  // Even rounds try btnConfirm first, odd ones don't, so a popup that confirming doesn't end can
  // still be closed.
  for (int i = 0; i < 10 && (m_kelpmoor->isBackKeyObject() || !openPopups().empty()); ++i)
    (i % 2 == 0 && can("press btnConfirm\nframes 5")) || can("press btnClose\nframes 5") ||
        can("back\nframes 5");
}
