#include "common/WebviewPopup.h"

#include <utility>

#include "Kelpmoor.h"
#include "engine/node/Label.h"
#include "engine/node/Layout.h"
#include "engine/node/Sprite.h"
#include "engine/system/Log.h"

namespace {

constexpr float BAR = 72;
constexpr float MARGIN = 10;

void move(engine::Node* node, int x, int y) {
  if (node) node->setPosition(node->x() + static_cast<float>(x), node->y() + static_cast<float>(y));
}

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
                                   .member("layerBack", m_layerBack)
                                   .member("sprTop", m_sprTop)
                                   .member("labelTitle", m_labelTitle)
                                   .member("btnClose", m_btnClose)
                                   .selector("closeClicked", this, &WebviewPopup::closeClicked)));
  // The bar lies along the screen's upper edge, the button in its corner.
  const int right = m_kelpmoor->m_screenMargin.width / 2;
  const int up = m_kelpmoor->m_screenMargin.height / 2;
  const auto width = static_cast<float>(Kelpmoor::SCREEN_WIDTH);
  if (m_sprTop) m_sprTop->setSize({width, BAR});
  move(m_sprTop, 0, up);
  move(m_labelTitle, 0, up);
  move(m_btnClose, right, up);
  if (m_layerBack) m_layerBack->setSize({width, static_cast<float>(Kelpmoor::SCREEN_HEIGHT)});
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
