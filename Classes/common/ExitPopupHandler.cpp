#include "common/ExitPopupHandler.h"

#include "Kelpmoor.h"
#include "engine/Host.h"
#include "engine/system/Scheduler.h"
#include "network/Request.h"
#include "shop/MyShop.h"
#include "user/UserInfo.h"
#include "user/UserManager.h"

namespace {

constexpr int SAVE_ON_EXIT = 12;

}  // namespace

void ExitPopupHandler::confirmClicked(engine::Object*, engine::ButtonEvent) {
  m_kelpmoor->m_bExit = true;
  if (m_kelpmoor->myShop) {
    engine::host().scheduler().cancel(m_kelpmoor->myShop);
    UserManager* users = m_kelpmoor->userManager;
    if (m_kelpmoor->checkLock() && users->userInfo->getEarnGold() >= 1) {
      askServer(users->updateShop(SAVE_ON_EXIT), m_kelpmoor, &Kelpmoor::onUpdateShopCompleted,
                Wait::UNNOTICED);
      return;  // the application ends when the answer, or its failure, arrives
    }
  }
  m_kelpmoor->Exit();
}
