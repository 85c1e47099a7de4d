/*
 * Couples a horizontal list with a scrollbar and two arrows. When the list scrolls, scrolled()
 * places the thumb and updates the arrows. When the thumb is dragged, control runs the other way:
 * touchMoved() places the thumb and works out the list's offset from it. m_dragging keeps the two
 * from working against each other. Offsets run from 0 at the left end down to minOffset() at the
 * right.
 */
#include "common/QtScroll.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "engine/node/Sprite.h"

using engine::ButtonEvent;

namespace {

constexpr float THUMB_HEIGHT = 29;
constexpr float HELD_THUMB_SCALE = 1.2F;
constexpr float GRAB_MARGIN = 10;    // above and below the thumb
constexpr float ARROW_MARGIN = 100;  // so near to an end its arrow isn't needed

float whole(float value) {
  return static_cast<float>(static_cast<int>(value));
}

}  // namespace

engine::Bindings QtScroll::scrollBindings() {
  engine::Bindings bindings;
  bindings.member("sprScrollbarBg", m_sprScrollbarBg)
      .member("sprScrollbarThumb", m_sprScrollbarThumb)
      .member("layerScrollbar", m_layerScrollbar)
      .member("btnLeft", m_btnLeft)
      .member("btnRight", m_btnRight)
      .optional()
      .selector("leftClicked", this, &QtScroll::leftClicked)
      .selector("rightClicked", this, &QtScroll::rightClicked);
  return bindings;
}

void QtScroll::addList() {
  engine::Node* place = node("layerList");
  m_list = engine::create<QtList>(this, place->size());
  m_list->setDelegate(this);
  m_list->setTouchPriority(-1);
  place->addChild(m_list);
}

void QtScroll::reloadList(engine::Vec2 offset) {
  // Tracking has to be on again before setOffset(), or the list would ignore the new offset and
  // make no cells.
  m_list->setTracking(false);
  m_list->reload();
  m_list->setTracking(true);
  // The content may have become shorter, so the old offset is brought back into the new range.
  m_list->setOffset({std::clamp(offset.x, m_list->minOffset().x, m_list->maxOffset().x), 0});
  setArrows();
}

void QtScroll::scrolled(engine::ListView* /*list*/) {
  drawScrollbar();
  setArrows();
}

// --- The scrollbar ---

float QtScroll::trackStart() const {
  return whole(m_sprScrollbarBg->x());
}

int QtScroll::trackLength() const {
  return static_cast<int>(m_sprScrollbarBg->size().width);
}

float QtScroll::listRange() const {
  return m_list->maxOffset().x - m_list->minOffset().x;
}

float QtScroll::thumbRange() const {
  return static_cast<float>(trackLength()) - m_sprScrollbarThumb->size().width;
}

void QtScroll::drawScrollbar() {
  if (m_dragging || !hasScrollbar()) return;
  const int track = trackLength();
  const float content = m_list->contentSize().width;
  // The range is a divisor below, so it must be above 0.
  const bool scrolls = content > static_cast<float>(track) && listRange() > 0;
  m_layerScrollbar->setVisible(scrolls);
  if (!scrolls) return;

  const int width = QtList::getThumbLength(track, content);
  // The size is set before thumbRange() is called, which reads it.
  m_sprScrollbarThumb->setSize({static_cast<float>(width), THUMB_HEIGHT});
  const float start = trackStart() + static_cast<float>(width / 2);
  // With a track of 500, a thumb of 250 and a list range of 400, an offset of -200 moves the thumb
  // by 200 * 250 / 400 = 125, to the middle of the track.
  placeThumb(whole(start - m_list->offset().x * thumbRange() / listRange()));
}

void QtScroll::placeThumb(float x) {
  // x is the thumb's middle, so it stays half a thumb away from both ends: between 125 and 375 for
  // a thumb of 250 on a track of 500.
  const float half = whole(m_sprScrollbarThumb->size().width / 2);
  const float end = trackStart() + static_cast<float>(trackLength()) - half;
  m_sprScrollbarThumb->setX(std::clamp(x, trackStart() + half, end));
}

float QtScroll::scrollbarX(const engine::Touch& touch) const {
  return m_layerScrollbar->fromScreen(touch.position).x;
}

bool QtScroll::touchBegan(const engine::Touch& touch) {
  // The touch is accepted on every path. Only m_dragging tells touchMoved() whether it holds the
  // thumb.
  if (!hasScrollbar() || !m_layerScrollbar->isVisible()) return true;
  const engine::Size thumb = m_sprScrollbarThumb->size();
  const engine::Vec2 center = m_sprScrollbarThumb->position();
  const engine::Rect grip{center.x - thumb.width / 2, center.y - thumb.height / 2 - GRAB_MARGIN, thumb.width,
                          thumb.height + 2 * GRAB_MARGIN};
  if (!grip.contains(m_layerScrollbar->fromScreen(touch.position))) return true;
  m_dragging = true;
  m_sprScrollbarThumb->setScaleY(HELD_THUMB_SCALE);
  m_lastTouchX = scrollbarX(touch);
  return true;
}

void QtScroll::touchMoved(const engine::Touch& touch) {
  if (!m_dragging || !hasScrollbar()) return;
  const float x = scrollbarX(touch);
  // The thumb moves by the finger's step and not to the finger, so it doesn't jump when it is
  // grabbed off its middle.
  placeThumb(m_sprScrollbarThumb->x() + x - m_lastTouchX);
  m_lastTouchX = x;

  // The reverse of drawScrollbar(): a thumb 125 past its first place, with ranges of 250 and 400,
  // gives an offset of -125 * 400 / 250 = -200.
  const float passed = m_sprScrollbarThumb->x() - trackStart() - m_sprScrollbarThumb->size().width * 0.5F;
  const float offset = whole(-passed * listRange() / thumbRange());
  m_list->setOffset({std::clamp(offset, whole(m_list->minOffset().x), whole(m_list->maxOffset().x)), 0});
}

void QtScroll::touchLost() {
  if (!std::exchange(m_dragging, false) || !m_sprScrollbarThumb) return;
  m_sprScrollbarThumb->setScaleY(1);
}

// --- The arrows ---

void QtScroll::setArrows() {
  if (!m_list || !m_btnLeft || !m_btnRight) return;
  // At an offset of -60 the left arrow is hidden, at -150 it shows. With a minimum of -400 the
  // right arrow shows above -300.
  m_btnLeft->setVisible(m_list->offset().x < -ARROW_MARGIN);
  m_btnRight->setVisible(m_list->offset().x > m_list->minOffset().x + ARROW_MARGIN);
}

void QtScroll::leftClicked(engine::Object* /*sender*/, ButtonEvent event) {
  jumpTo(0, event);
}

void QtScroll::rightClicked(engine::Object* /*sender*/, ButtonEvent event) {
  if (m_list) jumpTo(m_list->minOffset().x, event);
}

void QtScroll::jumpTo(float offset, ButtonEvent event) {
  if (event != ButtonEvent::ReleaseInside || !m_list) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_list->setOffset({offset, 0});
}
