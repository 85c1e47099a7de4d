/*
 * Connects a popup's layout with the game's stack of open popups. read builds and places the
 * layout and ties its close button to closeClicked; show then registers the popup and adds it over
 * the given node.
 */
#include "common/Popup.h"

#include "Kelpmoor.h"
#include "engine/Host.h"
#include "engine/input/Input.h"

const std::vector<engine::Weak<Popup>>& openPopups() {
  return m_kelpmoor->openPopups();
}

engine::Node* frontScreen() {
  return m_kelpmoor->front();
}

bool Popup::read(std::string_view layout, engine::Bindings bindings) {
  QtLayer::init();
  if (!readBelow(this, layout, bindings.selector("closeClicked", this, &Popup::closeClicked))) return false;
  engine::layOut(root(), engine::host().visibleSize());
  return true;
}

void Popup::close() {
  engine::Input& input = engine::host().input();
  // Settled before closing; what follows the close no longer touches this popup's members.
  const bool isByCross = input.pressed() && input.pressed() == cross();
  QtLayer::close();
  if (isByCross && !openPopups().empty()) input.tapsGoOnIn(openPopups().back()->cross());
}

engine::Button* Popup::cross() const {
  return dynamic_cast<engine::Button*>(engine::namedNode(root(), "btnClose"));
}

HandPlace Popup::wayOut() {
  engine::Button* way = cross();
  // A missing or disabled cross gives no place to point at.
  return way && way->isEnabled() ? way : nullptr;
}

void Popup::show(engine::Node* over) {
  m_kelpmoor->pushBlackObject(this);
  m_kelpmoor->popupOpens(this);
  setEventListener(true);
  // Another finger may still hold a button down there.
  engine::host().input().dropFingers();
  over->addChild(this, Z_POPUP);
}
