#include "parts/PartTrade.h"

#include "Kelpmoor.h"
#include "common/Text.h"
#include "user/UserManager.h"

std::string PartTrade::getName(int kind) const {
  return tr(names[kind].korean, names[kind].english);
}

int partsOwned(rules::Good part) {
  return static_cast<int>(m_kelpmoor->userManager->userInfo->getBalance(part));
}
