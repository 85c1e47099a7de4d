/*
 * Lays the phone's text box over a place of the layout and puts a clipped label there instead
 * while something covers the screen. The box appears with the first update, not in init; until
 * then the label holds the text, and afterwards the box does, even while it is hidden.
 */
#include "common/TextArea.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "engine/Host.h"
#include "engine/node/Label.h"

namespace {

constexpr int SEVERAL_LINES = 4;
constexpr float FONT_SIZE = 24;
constexpr engine::Color TEXT{74, 54, 40};

}  // namespace

bool TextArea::init(Popup* screen, engine::Node* place, std::string_view text, std::string_view hint) {
  m_screen = screen;
  m_hint = hint;
  const auto [width, height] = place->size();
  if (!ClipNode::init({{0, 0}, {width, 0}, {width, height}, {0, height}}, false)) return false;
  setSize(place->size());
  m_label =
      engine::create<engine::Label>(text, FONT_SIZE, engine::Size{size().width, 0}, engine::Align::Left);
  m_label->setColor(TEXT);
  m_label->setAnchor(0, 1);
  m_label->setPosition(0, size().height);
  addChild(m_label);
  place->removeAllChildren();
  place->addChild(this);
  startUpdate();
  return true;
}

std::string TextArea::text() const {
  const bool isShown = m_place.width > 0;
  return QtUtil::trim(isShown ? m_view->getText() : m_label->text());
}

engine::Rect TextArea::place() const {
  const engine::Vec2 corner = toScreen({0, 0});
  return {corner.x, corner.y, size().width, size().height};
}

void TextArea::update(float /*seconds*/) {
  // A window that changes its size takes the box along. A new one would end the player's typing.
  const engine::Rect now = place();
  if (now != m_place) {
    // Read before m_place changes: on the first round the width is still 0, so the text comes from
    // the label and not from a box that has none yet.
    const std::string typed = text();
    m_place = now;
    m_view->showTextView(m_hint, true, SEVERAL_LINES, engine::host().toPixels(now));
    m_view->setText(typed);
  }
  const bool isCovered = m_kelpmoor->checkBlackObject(m_screen);
  // The label's visibility is the state that is kept: it shows exactly while the screen is
  // covered.
  if (isCovered == m_label->isVisible()) return;
  m_label->setText(text());
  m_label->setVisible(isCovered);
  m_view->setVisible(!isCovered);
}
