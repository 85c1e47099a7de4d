/*
 * Turns a click on an error popup into leaving or restarting the game, depending on the result
 * code that the handler was made with.
 */
#include "common/ErrorPopupHandler.h"

#include "Kelpmoor.h"
#include "rules/Results.h"

void ErrorPopupHandler::confirmClicked(engine::Object*, engine::ButtonEvent) {
  if (rules::endsTheGame(m_code)) {
    m_kelpmoor->Exit();
  } else {
    m_kelpmoor->restartGame();
  }
}

void ErrorPopupHandler::cancelClicked(engine::Object* sender, engine::ButtonEvent event) {
  // Without a connection this button says Exit.
  if (rules::isConnectionLost(m_code)) {
    m_kelpmoor->Exit();
  } else {
    confirmClicked(sender, event);
  }
}
