#pragma once

#include <optional>
#include <string>

#include "bridge/Webview.h"
#include "common/IWebviewPopup.h"
#include "common/QtLayer.h"
#include "engine/base/Listener.h"
#include "engine/input/Button.h"

namespace engine {
class Label;
}  // namespace engine

// A web page over the whole screen, under a bar with its title and a close button. Its opener adds it to the
// scene and then shows a page.
class WebviewPopup : public QtLayer {
 public:
  ~WebviewPopup() override;
  bool init();

  // `content` is a text that the phone shows with the page. Without a place, in device pixels from the upper
  // left corner, the page fills the screen under the bar.
  void showWebview(engine::Listener<IWebviewPopup> owner, const std::string& title, const std::string& url,
                   const std::string& content);
  void showWebview(engine::Listener<IWebviewPopup> owner, const std::string& title, const std::string& url,
                   const std::string& content, const engine::Rect& place);

  void closeClicked(engine::Object* sender, engine::ButtonEvent event);
  void backKeyClicked() override;

 private:
  void removeWebview();

  engine::Listener<IWebviewPopup> m_owner;
  std::optional<Webview> m_webview;  // from the first page on
  engine::Weak<engine::Label> m_labelTitle;
};
