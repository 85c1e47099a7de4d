#include "engine/input/EditBox.h"

#include <algorithm>
#include <array>
#include <utility>

#include "engine/Host.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Fonts.h"
#include "engine/input/Input.h"

namespace engine {

namespace {

constexpr float PADDING = 5;
constexpr float CARET_WIDTH = 2;
constexpr unsigned long CARET_FRAMES = 10;  // shown as long as hidden
constexpr Color PLACEHOLDER_COLOR{150, 150, 150};

bool startsCharacter(char byte) {
  return (static_cast<unsigned char>(byte) & 0xC0) != 0x80;
}

}  // namespace

bool EditBox::init(Size size, std::string_view background) {
  setAnchor(0, 0.5F);
  // A box without a picture can be typed into all the same.
  NineSlice* slice = create<NineSlice>();
  slice->setAnchor(0, 0);
  if (!background.empty()) slice->setPicture(background);
  m_background = slice;
  addChild(slice, -1);
  m_label = create<Label>();
  m_label->setAnchor(0, 0.5F);
  addChild(m_label);
  setSize(size);
  listen({.mode = Touches::Single, .swallows = true});
  return true;
}

void EditBox::setSize(Size size) {
  Node::setSize(size);
  m_background->setSize(size);
  show();
}

void EditBox::setOpacity(std::uint8_t opacity) {
  Node::setOpacity(opacity);
  m_background->setOpacity(opacity);
}

void EditBox::setText(std::string_view text) {
  m_text = text;
  show();
}

void EditBox::setFontSize(float size) {
  m_fontSize = size;
  show();
}

void EditBox::setTextColor(Color color) {
  m_textColor = color;
  show();
}

void EditBox::setPlaceholder(std::string_view text) {
  m_placeholder = text;
  show();
}

void EditBox::setPlaceholderFontSize(float size) {
  m_placeholderFontSize = size;
  show();
}

void EditBox::allowLines() {
  m_hasLines = true;
  m_label->setAnchor(0, 1);
  m_label->setAlign(Align::Left);
  show();
}

void EditBox::show() {
  const bool empty = m_text.empty() && m_composed.empty();
  m_label->setText(empty ? m_placeholder : m_text + m_composed);
  m_label->setFontSize(empty ? m_placeholderFontSize : m_fontSize);
  m_label->setColor(empty ? PLACEHOLDER_COLOR : m_textColor);
  const float room = size().width - 2 * PADDING - CARET_WIDTH;
  if (m_hasLines) m_label->setBox({room, 0});
  // A long text shows its beginning, and its end while the player types there.
  const Size text = !empty && isEditing() ? m_label->size() : Size{};
  if (m_hasLines) {
    m_label->setPosition(PADDING, size().height + std::max(0.0F, text.height - size().height));
  } else {
    m_label->setPosition(PADDING - std::max(0.0F, text.width - room), size().height / 2);
  }
}

Vec2 EditBox::caret() const {
  Fonts& fonts = host().fonts();
  const float line = fonts.lineHeight(m_fontSize);
  const float first = m_hasLines ? size().height - line / 2 : size().height / 2;
  if (m_text.empty() && m_composed.empty()) return {PADDING, first};
  const float end = fonts.breakLines(m_label->text(), m_fontSize, m_label->box().width).back().width;
  return {m_label->x() + end + CARET_WIDTH / 2,
          m_hasLines ? m_label->y() - m_label->size().height + line / 2 : first};
}

bool EditBox::isEditing() const {
  return host().input().edited() == this;
}

void EditBox::beginEditing() {
  if (isEditing()) return;
  if (EditBox* other = host().input().edited()) other->endEditing();
  host().input().setEdited(this);
  show();
  if (m_delegate) m_delegate->editingBegan(this);
}

void EditBox::endEditing() {
  if (!isEditing()) return;
  if (!m_composed.empty()) type(std::string(m_composed));
  host().input().setEdited(nullptr);
  show();
  if (m_delegate) m_delegate->editingEnded(this);
}

void EditBox::compose(std::string_view text) {
  m_composed = text;
  show();
}

void EditBox::type(std::string_view text) {
  compose("");
  std::string typed = m_text;
  auto characters = std::ranges::count_if(typed, startsCharacter);
  for (const char byte : text) {
    // In a single line, a pasted line break isn't text.
    if (static_cast<unsigned char>(byte) < ' ' && !(byte == '\n' && m_hasLines)) continue;
    if (startsCharacter(byte) && m_limit >= 0 && ++characters > m_limit) break;
    typed += byte;
  }
  changeText(std::move(typed));
}

void EditBox::eraseLast() {
  std::string left = m_text;
  while (!left.empty() && !startsCharacter(left.back())) left.pop_back();
  if (!left.empty()) left.pop_back();
  changeText(std::move(left));
}

void EditBox::changeText(std::string text) {
  if (text == m_text) return;
  setText(text);
  if (m_delegate) m_delegate->textChanged(this, text);
}

void EditBox::pressReturn() {
  if (m_hasLines) return type(m_composed + "\n");
  endEditing();
  if (m_delegate) m_delegate->returned(this);
}

bool EditBox::touchBegan(const Touch& touch) {
  return covers(touch.position);
}

void EditBox::touchEnded(const Touch& touch) {
  if (covers(touch.position)) beginEditing();
}

void EditBox::drawChildren(Canvas* canvas, const Affine& toPixels) {
  if (!canvas) return Node::drawChildren(canvas, toPixels);
  const auto [width, height] = size();
  canvas->beginClip(std::array<Vec2, 4>{{{0, 0}, {width, 0}, {width, height}, {0, height}}}, toPixels,
                    Canvas::Keep::Inside);
  Node::drawChildren(canvas, toPixels);
  if (isEditing() && host().frames() / CARET_FRAMES % 2 == 0) {
    const Vec2 half{0, std::min(m_fontSize, height) / 2};
    canvas->line(caret() - half, caret() + half, CARET_WIDTH, toPixels, {m_textColor, 255});
  }
  canvas->endClip();
}

}  // namespace engine
