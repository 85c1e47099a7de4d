#include "common/WebviewPopup.h"

#include <utility>

#include "Kelpmoor.h"
#include "engine/node/Label.h"
#include "engine/node/Layout.h"
#include "engine/system/Log.h"

namespace {

constexpr float BAR = 72;
constexpr float MARGIN = 10;

}  // namespace

WebviewPopup::~WebviewPopup() {
  engine::log("yoskakelpmoor2: ~WebviewPopup called.");
  removeWebview();
}

bool WebviewPopup::init() {
  QtLayer::init();
  m_kelpmoor->pushBlackObject(this);
  addLayout(engine::readLayout("ccb/webview.ccbi",
                               engine::Bindings()
                                   .member("labelTitle", m_labelTitle)
                                   .selector("closeClicked", this, &WebviewPopup::closeClicked)));
  setEventListener(true);
  return true;
}

void WebviewPopup::showWebview(engine::Listener<IWebviewPopup> owner, const std::string& title,
                               const std::string& url, const std::string& content) {
  const float ratioX = Kelpmoor::VIEWPORT_RATIO_X;
  const float ratioY = Kelpmoor::VIEWPORT_RATIO_Y;
  const float top = BAR + MARGIN;
  showWebview(
      owner, title, url, content,
      {MARGIN * ratioX, top * ratioY, (static_cast<float>(Kelpmoor::SCREEN_WIDTH) - 2 * MARGIN) * ratioX,
       (static_cast<float>(Kelpmoor::SCREEN_HEIGHT) - top - MARGIN) * ratioY});
}

void WebviewPopup::showWebview(engine::Listener<IWebviewPopup> owner, const std::string& title,
                               const std::string& url, const std::string& content,
                               const engine::Rect& place) {
  if (m_labelTitle) m_labelTitle->setText(title);
  m_owner = owner;
  if (!m_webview) m_webview.emplace();
  m_webview->showWebview(url, content, place);
}

void WebviewPopup::removeWebview() {
  if (m_webview) m_webview->removeWebview();
  m_webview.reset();
}

void WebviewPopup::closeClicked(engine::Object* /*sender*/, engine::ButtonEvent /*event*/) {
  removeWebview();
  close();
  if (const auto owner = std::exchange(m_owner, {})) owner->onWebviewPopupClose();
}

void WebviewPopup::backKeyClicked() {
  closeClicked(this, engine::ButtonEvent::ReleaseInside);
}
