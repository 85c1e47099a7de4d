// What the game library calls and doesn't hold yet, so that its tests link. The library's own definition wins
// as soon as it is there; then the line here can go.
#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "title/Title.h"
#include "user/UserManager.h"

#define NOT_YET [[gnu::weak]]

NOT_YET void Kelpmoor::loadVideoAd(float) {}
NOT_YET void Kelpmoor::refreshVideoAd() {}

NOT_YET QtUtil::QtUtil() = default;
NOT_YET std::string QtUtil::getAdsId() const {
  return {};
}
NOT_YET std::string QtUtil::getCarrier() const {
  return {};
}
NOT_YET std::string QtUtil::getCountryCode() const {
  return {};
}
NOT_YET std::string QtUtil::getDeviceToken() const {
  return {};
}
NOT_YET double QtUtil::getElapsedTime() const {
  return 0;
}
NOT_YET std::string QtUtil::getLang() const {
  return "en";
}
NOT_YET std::string QtUtil::getModel() const {
  return {};
}
NOT_YET std::string QtUtil::getSdk() const {
  return {};
}
NOT_YET std::string QtUtil::getVersionName() const {
  return "2.0.0";
}
NOT_YET int QtUtil::getVersionCode() const {
  return 0;
}

NOT_YET engine::Scene* Title::scene() {
  return nullptr;
}
NOT_YET void UserManager::updateShop(int) {}
