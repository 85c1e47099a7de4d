#include "common/Popup.h"

#include "Kelpmoor.h"
#include "engine/Host.h"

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

void Popup::show(engine::Node* over) {
  m_kelpmoor->pushBlackObject(this);
  m_kelpmoor->popupOpens(this);
  setEventListener(true);
  over->addChild(this, Z_POPUP);
}
