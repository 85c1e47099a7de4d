/*
 * Hands each question about the device straight on to JavaCalls and returns its answer. Nothing is
 * kept here, so every call asks again.
 */
#include "bridge/JavaCalls.h"
#include "common/QtUtil.h"

std::string QtUtil::getCountryCode() const {
  return JavaCalls::getCountryCode();
}

std::string QtUtil::getCarrier() const {
  return JavaCalls::getCarrier();
}

std::string QtUtil::getSdk() const {
  return JavaCalls::getSdk();
}

std::string QtUtil::getModel() const {
  return JavaCalls::getModel();
}

std::string QtUtil::getLang() const {
  return JavaCalls::getLang();
}

std::string QtUtil::getAdsId() const {
  return JavaCalls::getAdsId();
}

std::string QtUtil::getDeviceToken() const {
  return JavaCalls::getDeviceToken();
}

std::string QtUtil::getVersion() const {
  return JavaCalls::getVersion();
}

// Built from the same call as getVersion, so the two agree: a version 1.2 gives "Ver. 1.2". This
// form is for display; comparisons need getVersion or getVersionCode.
std::string QtUtil::getVersionName() const {
  return "Ver. " + JavaCalls::getVersion();
}

int QtUtil::getVersionCode() const {
  return JavaCalls::getVersionCode();
}

double QtUtil::getElapsedTime() const {
  return JavaCalls::getElapsedTime();
}

void QtUtil::OpenUrl(const std::string& url) const {
  JavaCalls::OpenURL(url);
}

void QtUtil::copyToClipboard(const std::string& text) const {
  JavaCalls::copyToClipboard(text);
}

bool QtUtil::saveToPhotoAlbum(const std::string& path) const {
  return JavaCalls::saveToPhotoAlbum(path);
}
