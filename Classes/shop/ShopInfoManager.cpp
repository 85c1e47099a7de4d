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

int ShopInfoManager::getGoldSell(const InteriorInfo& /*item*/) const {
  return 0;
}

int ShopInfoManager::getVersion(const InteriorInfo& /*item*/) const {
  return 0;
}

std::string ShopInfoManager::decoInfoToXml2(const Shop* /*shop*/) const {
  return {};
}

std::string ShopInfoManager::chefInfoToXml2(const Shop* /*shop*/) const {
  return {};
}

std::string ShopInfoManager::cashierInfoToXml2(const Shop* /*shop*/) const {
  return {};
}

std::string ShopInfoManager::serverInfoToXml2(const Shop* /*shop*/) const {
  return {};
}

std::string ShopInfoManager::managerInfoToXml2() const {
  return {};
}
