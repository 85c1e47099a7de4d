/*
 * Wraps the main activity's Java methods as plain functions. Each names its method as text, and
 * JavaClass derives the signature from the argument and result types, so changing a type here
 * changes which Java method is looked up. Most answer at once; only the photo comes later, through
 * photoListener.
 */
#include "bridge/JavaCalls.h"

#include <cstdlib>

#include "bridge/JavaClass.h"

namespace JavaCalls {

namespace {

constexpr JavaClass JAVA("YoskaKelpmoor2");

// A single slot: a new request replaces the listener of the one before.
engine::Listener<IPhotoAlbum> photoHandler;

}  // namespace

std::string getVersion() {
  return JAVA.call<std::string>("getVersionName");
}

int getVersionCode() {
  const std::string name = getVersion();
  std::string digits;
  // Positions past the end are skipped: "1.0.2" gives 102, "2.1" gives 21, and an empty name gives
  // 0, as atoi finds no digits. Each part of the version has to be one digit.
  for (const std::size_t position : {0U, 2U, 4U}) {
    if (position < name.size()) digits += name[position];
  }
  return std::atoi(digits.c_str());
}

std::string getSdk() {
  return JAVA.call<std::string>("getSdk");
}

std::string getModel() {
  return JAVA.call<std::string>("getModel");
}

std::string getCarrier() {
  return JAVA.call<std::string>("getCarrier");
}

std::string getLang() {
  return JAVA.call<std::string>("getLang");
}

std::string getAdsId() {
  return JAVA.call<std::string>("getAdsId");
}

std::string getCountryCode() {
  return JAVA.call<std::string>("getCountryCode");
}

std::string getTelephone() {
  return JAVA.call<std::string>("getTelephone");
}

std::string getDeviceToken() {
  return JAVA.call<std::string>("getDeviceToken");
}

double getElapsedTime() {
  return JAVA.call<double>("getElapsedTime");
}

void copyToClipboard(const std::string& text) {
  JAVA.call("copyToClipboard", text);
}

void OpenURL(const std::string& url) {
  JAVA.call("openURL", url);
}

void showWebview(const std::string& url, const std::string& content, int x, int y, int width, int height) {
  JAVA.call("showWebview", url, content, x, y, width, height);
}

void removeWebview() {
  JAVA.call("removeWebview");
}

void setWebviewVisibility(bool visible) {
  JAVA.call("setWebviewVisibility", visible);
}

void showWebview2(const std::string& url, const std::string& content, int x, int y, int width, int height) {
  JAVA.call("showWebview2", url, content, x, y, width, height);
}

void removeWebview2() {
  JAVA.call("removeWebview2");
}

void setWebviewVisibility2(bool visible) {
  JAVA.call("setWebviewVisibility2", visible);
}

void photoAlbum(const engine::Listener<IPhotoAlbum>& handler) {
  // Set before the call, so that the answer finds its listener.
  photoHandler = handler;
  JAVA.call("photoAlbum");
}

IPhotoAlbum* photoListener() {
  // Null when nobody is listening, so callers have to check.
  return photoHandler.get();
}

bool saveToPhotoAlbum(const std::string& path) {
  return JAVA.call<bool>("saveToPhotoAlbum", path);
}

}  // namespace JavaCalls
