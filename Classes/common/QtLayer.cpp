/*
 * Gives a layer its dark backdrop, its touch listener and its way off the screen. The backdrop's
 * visibility isn't decided here: each draw step reports the layer to the root object, and
 * drawBlack() switches the backdrop on or off.
 */
#include "common/QtLayer.h"

#include "Kelpmoor.h"
#include "engine/Host.h"
#include "engine/node/Layout.h"
#include "engine/node/Shapes.h"

using engine::create;

QtLayer::~QtLayer() {
  if (m_kelpmoor) m_kelpmoor->popBlackObject(this);
}

bool QtLayer::init() {
  useDrawStep();
  return Layer::init();
}

void QtLayer::setEventListener(bool swallow) {
  listen({engine::Touches::Single, swallow, 0});
}

void QtLayer::addBlack() {
  if (m_black) return;
  auto* black = create<engine::ShapeNode>();
  const engine::Size screen =
      engine::Size{static_cast<float>(Kelpmoor::SCREEN_WIDTH), static_cast<float>(Kelpmoor::SCREEN_HEIGHT)};
  black->addRect({0, 0}, {screen.width, screen.height}, {engine::BLACK, 127});
  black->setName("black");
  constexpr int behindAll = -1;
  addChild(black, behindAll);
  m_black = black;
}

void QtLayer::drawBlack(bool visible) {
  if (m_black) m_black->setVisible(visible);
}

void QtLayer::close() {
  // The destructor pops the layer once more, so popBlackObject() has to bear one that is already
  // gone.
  m_kelpmoor->popBlackObject(this);
  removeFromParent();
}

void QtLayer::addLayout(engine::Node* root) {
  if (!root) return;
  engine::layOut(root, engine::host().visibleSize());
  addChild(root);
}

void QtLayer::drawStep() {
  m_kelpmoor->drawBlack(this);
}
