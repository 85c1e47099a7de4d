#pragma once

#include <string>

#include "bridge/IPhotoAlbum.h"
#include "engine/base/Listener.h"

// What the app's main activity knows about the phone and does with it.
namespace JavaCalls {

// The app's version, as numbers with points between them.
std::string getVersion();
// The same as one number, made of the characters 0, 2 and 4: 2.1.5 is 215.
int getVersionCode();

std::string getSdk();
std::string getModel();
std::string getCarrier();
std::string getLang();
std::string getAdsId();
std::string getCountryCode();
std::string getTelephone();
std::string getDeviceToken();
// Milliseconds since the phone was started.
double getElapsedTime();

void copyToClipboard(const std::string& text);
void OpenURL(const std::string& url);

// The activity's own web views. Screens use Webview, whose places are rectangles.
void showWebview(const std::string& url, const std::string& content, int x, int y, int width, int height);
void removeWebview();
void setWebviewVisibility(bool visible);
void showWebview2(const std::string& url, const std::string& content, int x, int y, int width, int height);
void removeWebview2();
void setWebviewVisibility2(bool visible);

// Lets the player choose a picture. Who asked last gets it.
void photoAlbum(const engine::Listener<IPhotoAlbum>& handler);
IPhotoAlbum* photoListener();
bool saveToPhotoAlbum(const std::string& path);

}  // namespace JavaCalls
