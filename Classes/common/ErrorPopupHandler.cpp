#include "common/ErrorPopupHandler.h"

#include <algorithm>
#include <array>

#include "Kelpmoor.h"

namespace {

constexpr std::array ENDING_CODES{7011, 7017, 7021, 9001, -1};

}  // namespace

void ErrorPopupHandler::confirmClicked(engine::Object*, engine::ButtonEvent) {
  if (std::ranges::count(ENDING_CODES, m_errorCode)) {
    m_kelpmoor->Exit();
  } else {
    m_kelpmoor->restartGame();
  }
}

void ErrorPopupHandler::cancelClicked(engine::Object* sender, engine::ButtonEvent event) {
  // Without a connection this button says Exit.
  if (isConnectionLost(m_errorCode)) {
    m_kelpmoor->Exit();
  } else {
    confirmClicked(sender, event);
  }
}
