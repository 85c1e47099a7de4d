#include "cafe/CafeManager.h"

#include "network/Messages.h"

void CafeManager::Init() {
  m_foodStoreItem = m_pantryItem = {};
}

int CafeManager::getSpecialPoint() const {
  return 0;
}

void CafeManager::onHttpRequestFailed(const engine::Callback<bool>& callback) {
  callback(fail(MSG_CONNECTION_ERROR));
}
