#include "engine/input/EditBox.h"

#include <algorithm>
#include <array>
#include <utility>

#include "engine/Host.h"
#include "engine/draw/Canvas.h"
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

void EditBox::show() {
  const bool empty = m_text.empty() && m_composed.empty();
  m_label->setText(empty ? m_placeholder : m_text + m_composed);
  m_label->setFontSize(empty ? m_placeholderFontSize : m_fontSize);
  m_label->setColor(empty ? PLACEHOLDER_COLOR : m_textColor);
  // A long text shows its beginning, and its end while the player types there.
  const float room = size().width - 2 * PADDING - CARET_WIDTH;
  const float overhang = empty || !isEditing() ? 0 : std::max(0.0F, m_label->size().width - room);
  m_label->setPosition(PADDING - overhang, size().height / 2);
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
    // One line: a pasted line break isn't text.
    if (static_cast<unsigned char>(byte) < ' ') continue;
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
    const float x = m_text.empty() && m_composed.empty()
                        ? PADDING
                        : m_label->x() + m_label->size().width + CARET_WIDTH / 2;
    const float half = std::min(m_fontSize, height) / 2;
    canvas->line({x, height / 2 - half}, {x, height / 2 + half}, CARET_WIDTH, toPixels, {m_textColor, 255});
  }
  canvas->endClip();
}

}  // namespace engine
