/*
 * Passes the requests for rewarded videos on to Java and hands out the registered listener when
 * Java reports back.
 */
#include "bridge/MobileAd.h"

#include "bridge/JavaClass.h"
#include "engine/system/Log.h"

namespace {

constexpr JavaClass JAVA("MobileAd");

}  // namespace

void MobileAd::Init(const engine::Listener<IMobileAd>& handler) {
  engine::trace("MobileAd::Init");
  registerListener(handler);
  // Cleared before Java is called, so that isThere() turns true again only through a later report.
  s_isThere = false;
  JAVA.call("Init");
}

IMobileAd* MobileAd::spokenTo() {
  s_isThere = true;
  return listener();
}

void MobileAd::loadRewardedAd(const std::string& adUnitId) {
  engine::trace("MobileAd::loadRewardedAd");
  JAVA.call("loadRewardedAd", adUnitId);
}

void MobileAd::show() {
  engine::trace("MobileAd::show");
  JAVA.call("show");
}

void MobileAd::launchTestSuite() {
  JAVA.call("launchTestSuite");
}
