/*
 * Measures and draws a text, and keeps both results until something they depend on changes. size()
 * breaks the text into lines when first asked and stores the outcome in m_measured; draw() has a
 * texture made, stores it in m_drawn and shows it again in later frames. The setters only drop
 * what has become stale, so several changes in a row cost one new measurement and one new texture.
 */
#include "engine/node/Label.h"

#include <algorithm>

#include "engine/Host.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Fonts.h"

namespace engine {

namespace {

// Text that only moves is put on whole pixels; anything between would blur it.
void snapToPixels(Affine& place, float pixelScale) {
  // The two axes have opposite signs here: at a pixel scale of 2, text that only moves has a = 2
  // and d = -2. Scaled, turned or mirrored text keeps its exact place.
  const bool onlyMoves = std::abs(place.a - pixelScale) < 1e-3F && std::abs(place.d + pixelScale) < 1e-3F &&
                         place.b == 0 && place.c == 0;
  if (!onlyMoves) return;
  place.tx = std::round(place.tx);
  place.ty = std::round(place.ty);
}

}  // namespace

bool Label::init(std::string_view text, float fontSize, Size box, Align align) {
  setAnchor(0.5F, 0.5F);
  m_text = text;
  m_fontSize = fontSize;
  m_box = box;
  m_align = align;
  return true;
}

void Label::setText(std::string_view text) {
  if (text == m_text) return;
  m_text = text;
  forget();
}

void Label::setFontSize(float size) {
  if (size == m_fontSize) return;
  m_fontSize = size;
  forget();
}

void Label::setAlign(Align align) {
  if (align == m_align) return;
  m_align = align;
  // The alignment shifts lines against each other but changes no size, so the measurement stays.
  m_drawn = nullptr;
}

void Label::setBox(Size box) {
  if (box == m_box) return;
  m_box = box;
  forget();
}

void Label::forget() {
  // A negative width marks the size as not measured; size() tests for it.
  m_measured.width = -1;
  m_drawn = nullptr;
}

Size Label::size() const {
  if (m_box.width > 0 && m_box.height > 0) return m_box;
  if (m_measured.width < 0) {
    Fonts& fonts = host().fonts();
    const auto lines = fonts.breakLines(m_text, m_fontSize, m_box.width);
    const float widest = std::ranges::max(lines, {}, &Fonts::Line::width).width;
    const float height = m_text.empty() ? 0 : fonts.lineHeight(m_fontSize) * static_cast<float>(lines.size());
    m_measured = {m_box.width > 0 ? m_box.width : widest, m_box.height > 0 ? m_box.height : height};
  }
  return m_measured;
}

bool Label::fits() const {
  Fonts& fonts = host().fonts();
  const auto lines = fonts.breakLines(m_text, m_fontSize, m_box.width);
  const float height = fonts.lineHeight(m_fontSize) * static_cast<float>(lines.size());
  return (m_box.height <= 0 || height <= m_box.height) &&
         (m_box.width <= 0 || std::ranges::max(lines, {}, &Fonts::Line::width).width <= m_box.width);
}

void Label::draw(Canvas& canvas, const Affine& toPixels) {
  if (m_text.empty() || opacity() == 0) return;
  const float pixelScale = host().toPixels().a;
  // Left, Center and Right become 0, 0.5 and 1, the share of the spare width that goes to the left
  // of the text. In a box 200 wide, a text 120 wide starts at 0, 40 or 80.
  const float lean = static_cast<float>(m_align) / 2;
  // The texture is made at the screen's resolution, so a changed pixel scale needs a new one as
  // much as a changed text does.
  if (!m_drawn || m_pixelScale != pixelScale) {
    Fonts& fonts = host().fonts();
    const auto lines = fonts.breakLines(m_text, m_fontSize, m_box.width, m_align == Align::Center);
    m_drawn = fonts.draw(lines, m_fontSize * pixelScale, lean);
    m_pixelScale = pixelScale;
    if (!m_drawn) return;
  }
  const Size pixels = m_drawn->size();
  const Size shown{pixels.width / pixelScale, pixels.height / pixelScale};
  const Size box = size();
  Affine place =
      toPixels * Affine{1, 0, 0, 1, lean * (box.width - shown.width), (box.height - shown.height) / 2};
  snapToPixels(place, pixelScale);
  canvas.picture(*m_drawn, {0, 0, pixels.width, pixels.height}, shown, place, {color(), opacity()});
}

}  // namespace engine
