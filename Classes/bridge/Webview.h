#pragma once

#include <string>

#include "engine/base/Geometry.h"

// The phone's web view, laid over the game, and a second one that is independent of it. Places are in device
// pixels from the upper left corner, cut to whole numbers.
class Webview {
 public:
  // `content` is a text shown with the page; it may be empty.
  void showWebview(const std::string& url, const std::string& content, const engine::Rect& rect);
  void removeWebview();
  void setWebviewVisibility(bool visible);

  void showWebview2(const std::string& url, const std::string& content, const engine::Rect& rect);
  void removeWebview2();
  void setWebviewVisibility2(bool visible);
};
