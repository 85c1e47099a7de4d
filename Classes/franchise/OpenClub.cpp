#include "franchise/OpenClub.h"

#include "Kelpmoor.h"
#include "franchise/FrClub.h"
#include "franchise/FrHome.h"
#include "franchise/FrSearch.h"
#include "social/FriendManager.h"
#include "user/UserManager.h"

void openClub() {
  if (m_kelpmoor->m_bVisiting) {
    openPopup<FrClub>(m_kelpmoor->friendManager->friendInfo->frId);
  } else if (m_kelpmoor->userManager->frInfo->frId != 0) {
    openPopup<FrHome>();
  } else {
    openPopup<FrSearch>();
  }
}
