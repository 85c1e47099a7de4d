#pragma once

#include <optional>
#include <string>

#include "bridge/Webview.h"
#include "common/IWebviewPopup.h"
#include "common/Popup.h"
#include "engine/base/Listener.h"

// How a link of the news and events opens. Other values: not at all.
inline constexpr int BROWSER_IN_GAME = 1;
inline constexpr int BROWSER_OF_PHONE = 2;
void openLink(int browserType, const std::string& title, const std::string& url);

// A web page over the whole screen, under a bar with its title and a close button:
//
//   openPopup<WebviewPopup>(this, title, address);
//
// The phone shows it above everything, so it makes way while something is open over its screen.
class WebviewPopup : public Popup {
 public:
  ~WebviewPopup() override;
  // One in a scene of its own, without a page yet.
  static engine::Scene* scene();
  bool init();
  // The owner hears when it has closed; there may be none. `content` is a text that the phone shows with the
  // page.
  bool init(engine::Listener<IWebviewPopup> owner, const std::string& title, const std::string& url,
            const std::string& content = "");

  // Another page. Without a place, in device pixels from the upper left corner, it fills the screen under the
  // bar.
  void showWebview(engine::Listener<IWebviewPopup> owner, const std::string& title, const std::string& url,
                   const std::string& content);
  void showWebview(engine::Listener<IWebviewPopup> owner, const std::string& title, const std::string& url,
                   const std::string& content, const engine::Rect& place);

  void closeClicked() override;
  void update(float seconds) override;

 private:
  void removeWebview();

  engine::Listener<IWebviewPopup> m_owner;
  std::optional<Webview> m_webview;  // from the first page on
  bool m_isCovered = false;
};
