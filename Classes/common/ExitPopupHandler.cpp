/*
 * Stops what is scheduled for the shop, if there is one, before leaving the game.
 */
#include "common/ExitPopupHandler.h"

#include "Kelpmoor.h"
#include "engine/Host.h"
#include "engine/system/Scheduler.h"
#include "shop/MyShop.h"

void ExitPopupHandler::confirmClicked(engine::Object*, engine::ButtonEvent) {
  if (m_kelpmoor->myShop) engine::host().scheduler().cancel(m_kelpmoor->myShop);
  m_kelpmoor->leaveGame();
}
