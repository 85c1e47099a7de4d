/*
 * Follows a finger from touch to release, tells the handler what became of it and draws the button
 * to match. touchBegan sets m_pressed, and the later touch methods do nothing without it, so
 * clearing it through letGo ends a press without an event. growTo sets an aim that animate
 * approaches step by step, and drawChildren turns the growth into a scale. The pictures go through
 * m_face, which isn't added as a child but is brought up to date and visited in draw.
 */
#include "engine/input/Button.h"

#include <algorithm>

#include "engine/Host.h"
#include "engine/draw/Pictures.h"

namespace engine {

namespace {

constexpr float PRESSED_SCALE = 1.1F;
constexpr float GROWTH_SECONDS = 0.1F;

}  // namespace

bool Button::init() {
  setAnchor(0.5F, 0.5F);
  m_face = create<NineSlice>();
  m_face->setAnchor(0, 0);
  setTakesTouches(true);
  return true;
}

bool Button::init(std::string_view picture) {
  return init() && setPicture(State::Normal, picture);
}

bool Button::setPicture(State state, std::string_view picture) {
  const Picture found = host().pictures().get(picture);
  if (found) setPicture(state, found);
  return static_cast<bool>(found);
}

void Button::setPicture(State state, const Picture& picture) {
  m_pictures[static_cast<std::size_t>(state)] = picture;
  if (state == State::Normal && size() == Size{}) setSize({picture.rect.width, picture.rect.height});
}

const Picture& Button::picture(State state) const {
  const Picture& own = m_pictures[static_cast<std::size_t>(state)];
  return own ? own : m_pictures[static_cast<std::size_t>(State::Normal)];
}

void Button::setHandler(ButtonCallback handler, int events) {
  m_handler = handler;
  m_events = events;
}

void Button::setEnabled(bool enabled) {
  m_enabled = enabled;
  if (!enabled) letGo();
}

void Button::setTakesTouches(bool on) {
  TouchRules rules = touchRules();
  rules.mode = on ? Touches::Single : Touches::None;
  rules.swallows = true;
  listen(rules);
  if (!on) letGo();
}

void Button::setScale(float x, float y) {
  Node::setScale(x, y);
  m_growth = m_growthAim = 0;
}

bool Button::touchBegan(const Touch& touch) {
  if (!covers(touch.position)) return false;
  // A disabled button claims the touch without setting m_pressed, so the rest of that touch goes
  // unheard even if the button is enabled meanwhile.
  if (!m_enabled) return true;
  m_pressed = m_fingerInside = true;
  m_dragged = false;
  growTo(1);
  tell(ButtonEvent::Down);
  return true;
}

void Button::touchMoved(const Touch& touch) {
  if (!m_pressed) return;
  // Once the finger has gone beyond TAP_RADIUS, m_dragged stays set for this touch. Until then
  // small movements send nothing and the finger counts as inside.
  m_dragged = m_dragged || (touch.position - touch.start).length() > TAP_RADIUS;
  if (!m_dragged) return;
  const bool wasInside = m_fingerInside;
  m_fingerInside = covers(touch.position);
  if (m_fingerInside != wasInside) growTo(m_fingerInside ? 1 : 0);
  if (m_fingerInside) {
    tell(ButtonEvent::DragInside);
  } else if (wasInside) {
    tell(ButtonEvent::DragOut);
  }
}

void Button::touchEnded(const Touch&) {
  if (!m_pressed) return;
  const bool inside = m_fingerInside;
  // The press is over before the handler runs, so isPressed() is false there.
  letGo();
  tell(inside ? ButtonEvent::ReleaseInside : ButtonEvent::ReleaseOutside);
}

void Button::touchLost() {
  if (!m_pressed) return;
  letGo();
  tell(ButtonEvent::Lost);
}

void Button::letGo() {
  if (!m_pressed) return;
  m_pressed = false;
  growTo(0);
}

void Button::growTo(float growth) {
  m_growthAim = growth;
  startAnimating();
}

void Button::animate(float seconds) {
  const float step = seconds / GROWTH_SECONDS;
  // At 0.025 seconds a call, step is about 0.25 and full growth takes about four calls. The clamp
  // ends exactly on the aim, so the test below can be one of equality.
  m_growth = std::clamp(m_growthAim, m_growth - step, m_growth + step);
  if (m_growth == m_growthAim) stopAnimating();
}

void Button::tell(ButtonEvent event) {
  if (m_events & static_cast<int>(event)) m_handler(this, event);
}

void Button::drawChildren(Canvas* canvas, const Affine& toPixels) {
  const float scale = 1 + (PRESSED_SCALE - 1) * m_growth;
  // Moves the scaled drawing back so that the anchor stays in place: at width 100, anchor 0.5 and
  // scale 1.1 the offset is -5, and the edges come to -5 and 105.
  const float stay = 1 - scale;
  const Affine grown{scale, 0, 0, scale, stay * anchor().x * size().width, stay * anchor().y * size().height};
  Node::drawChildren(canvas, toPixels * grown);
}

void Button::draw(Canvas& canvas, const Affine& toPixels) {
  const State state = !m_enabled                    ? State::Disabled
                      : m_pressed && m_fingerInside ? State::Pressed
                                                    : State::Normal;
  const Picture& look = picture(state);
  if (!look) return;
  if (m_face->picture().texture != look.texture || m_face->picture().rect != look.rect)
    m_face->setPicture(look);
  m_face->setSize(size());
  m_face->setColor(color());
  m_face->setOpacity(opacity());
  m_face->visit(&canvas, toPixels);
}

}  // namespace engine
