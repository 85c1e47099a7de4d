#include "common/ErrorPopupHandler.h"

#include "Kelpmoor.h"

void ErrorPopupHandler::confirmClicked(engine::Object*, engine::ButtonEvent) {
  if (endsTheGame(m_code)) {
    m_kelpmoor->Exit();
  } else {
    m_kelpmoor->restartGame();
  }
}

void ErrorPopupHandler::cancelClicked(engine::Object* sender, engine::ButtonEvent event) {
  // Without a connection this button says Exit.
  if (isConnectionLost(m_code)) {
    m_kelpmoor->Exit();
  } else {
    confirmClicked(sender, event);
  }
}
