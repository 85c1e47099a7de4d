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
  if (!readBelow(this, layout, bindings.selector("closeClicked", this, &Popup::crossClicked))) return false;
  engine::layOut(root(), engine::host().visibleSize());
  return true;
}

void Popup::crossClicked() {
  engine::Input& input = engine::host().input();
  const engine::Node* cross = input.pressed();
  const engine::Vec2 place =
      cross ? cross->toScreen({cross->size().width / 2, cross->size().height / 2}) : engine::Vec2{};
  closeClicked();
  Popup* next = openPopups().empty() ? nullptr : openPopups().back().get();
  const engine::Node* nextCross = next ? engine::namedNode(next->root(), "btnClose") : nullptr;
  if (nextCross && nextCross->covers(place)) input.tapsGoOnIn(next);
}

HandPlace Popup::wayOut() {
  auto* close = dynamic_cast<engine::Button*>(engine::namedNode(root(), "btnClose"));
  return close && close->isEnabled() ? close : nullptr;
}

void Popup::show(engine::Node* over) {
  m_kelpmoor->pushBlackObject(this);
  m_kelpmoor->popupOpens(this);
  setEventListener(true);
  // Another finger may still hold a button down there.
  engine::host().input().dropOtherFingers();
  over->addChild(this, Z_POPUP);
}
