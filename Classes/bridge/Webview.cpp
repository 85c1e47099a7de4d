/*
 * Drives two Java web views through two matching sets of methods; those with a 2 in their name act
 * on the second. Both ways of showing one go through a single helper, so their arguments can't
 * drift apart.
 */
#include "bridge/Webview.h"

#include "bridge/JavaClass.h"

namespace {

constexpr JavaClass JAVA("Webview");

void show(std::string_view method, const std::string& url, const std::string& content,
          const engine::Rect& rect) {
  JAVA.call(method, url, content, static_cast<int>(rect.x), static_cast<int>(rect.y),
            static_cast<int>(rect.width), static_cast<int>(rect.height));
}

}  // namespace

void Webview::showWebview(const std::string& url, const std::string& content, const engine::Rect& rect) {
  show("showWebview", url, content, rect);
}

void Webview::removeWebview() {
  JAVA.call("removeWebview");
}

void Webview::setWebviewVisibility(bool visible) {
  JAVA.call("setWebviewVisibility", visible);
}

void Webview::showWebview2(const std::string& url, const std::string& content, const engine::Rect& rect) {
  show("showWebview2", url, content, rect);
}

void Webview::removeWebview2() {
  JAVA.call("removeWebview2");
}

void Webview::setWebviewVisibility2(bool visible) {
  JAVA.call("setWebviewVisibility2", visible);
}
