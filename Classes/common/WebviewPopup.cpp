/*
 * Opens links, in the phone's browser or in a popup with a web page that the phone draws. The page
 * is no node of the popup, so update hides and shows it by hand, and it must be removed when the
 * popup goes. The owner is told after that.
 */
#include "common/WebviewPopup.h"

#include <utility>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "engine/Host.h"
#include "engine/system/Log.h"

namespace {

constexpr float BAR = 72;
constexpr float MARGIN = 10;

}  // namespace

void openLink(int browserType, const std::string& title, const std::string& url) {
  if (browserType == BROWSER_OF_PHONE) m_kelpmoor->qtUtil->OpenUrl(url);
  if (browserType == BROWSER_IN_GAME) openPopup<WebviewPopup>(nullptr, title, url);
}

engine::Scene* WebviewPopup::scene() {
  auto* scene = engine::create<engine::Scene>();
  openPopupOver<WebviewPopup>(scene);
  return scene;
}

WebviewPopup::~WebviewPopup() {
  engine::trace("yoskakelpmoor2: ~WebviewPopup called.");
  // For a popup that goes without closeClicked. After closeClicked m_webview is empty and nothing
  // happens here.
  removeWebview();
}

bool WebviewPopup::init() {
  if (!read("ccb/webview.ccbi")) return false;
  startUpdate();
  return true;
}

bool WebviewPopup::init(engine::Listener<IWebviewPopup> owner, const std::string& title,
                        const std::string& url, const std::string& content) {
  if (!init()) return false;
  showWebview(owner, title, url, content);
  return true;
}

void WebviewPopup::showWebview(engine::Listener<IWebviewPopup> owner, const std::string& title,
                               const std::string& url, const std::string& content) {
  // The margin is left on each side, and the bar is taken off the height. On a screen 720 high the
  // page is 628 high and reaches from 10 to 638.
  const engine::Rect belowBar{MARGIN, MARGIN, static_cast<float>(Kelpmoor::SCREEN_WIDTH) - 2 * MARGIN,
                              static_cast<float>(Kelpmoor::SCREEN_HEIGHT) - BAR - 2 * MARGIN};
  showWebview(owner, title, url, content, engine::host().toPixels(belowBar));
}

void WebviewPopup::showWebview(engine::Listener<IWebviewPopup> owner, const std::string& title,
                               const std::string& url, const std::string& content,
                               const engine::Rect& place) {
  label("labelTitle")->setText(title);
  m_owner = owner;
  if (!m_webview) m_webview.emplace();
  m_webview->showWebview(url, content, place);
  // A new page counts as visible, so the next update hides it if something is open over the popup.
  m_isCovered = false;
}

void WebviewPopup::update(float /*seconds*/) {
  const bool isCovered = m_kelpmoor->checkBlackObject(this);
  // The phone is called only when the state changes, not in every frame.
  if (!m_webview || isCovered == m_isCovered) return;
  m_isCovered = isCovered;
  m_webview->setWebviewVisibility(!isCovered);
}

void WebviewPopup::removeWebview() {
  if (m_webview) m_webview->removeWebview();
  m_webview.reset();
}

void WebviewPopup::closeClicked() {
  removeWebview();
  close();
  // The exchange empties m_owner, so the owner hears of the closing once at most.
  if (const auto owner = std::exchange(m_owner, {})) owner->onWebviewPopupClose();
}
