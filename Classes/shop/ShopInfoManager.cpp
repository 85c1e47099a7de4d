#include "shop/ShopInfoManager.h"

bool ShopInfoManager::Init() {
  return true;
}

int ShopInfoManager::getGrade(int /*points*/) const {
  return 1;
}

int ShopInfoManager::getGoldSell(const InteriorInfo& /*item*/) const {
  return 0;
}

int ShopInfoManager::getVersion(const InteriorInfo& /*item*/) const {
  return 0;
}
