#include "shop/ShopInfoManager.h"

bool ShopInfoManager::Init() {
  return true;
}

int ShopInfoManager::getGrade(int /*points*/) const {
  return 1;
}

std::string ShopInfoManager::foodInfoToXml2(const Shop* /*shop*/) const {
  return {};
}
