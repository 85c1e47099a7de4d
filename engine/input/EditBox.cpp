/*
 * Edits UTF-8 text at byte offsets and shows it through a label that scrolls to keep the caret in
 * view. Typing, keys and taps come down to replace, which changes the text, or moveCaret; both end
 * in show, which fills the label, scrolls it and marks the selection. m_caret and m_mark count in
 * m_text, while rows, width and pointOf measure shown(), where an unfinished syllable sits at the
 * caret. So press and touchEnded call finishSyllable before they work with places.
 */
#include "engine/input/EditBox.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "engine/Host.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Fonts.h"
#include "engine/input/Input.h"
#include "engine/system/Desktop.h"

namespace engine {

namespace {

constexpr float PADDING = 5;
constexpr float CARET_WIDTH = 2;
constexpr unsigned long CARET_FRAMES = 10;  // shown as long as hidden
constexpr Color PLACEHOLDER_COLOR{150, 150, 150};
constexpr ColorAlpha SELECTION_COLOR{{120, 170, 230}, 130};

bool startsCharacter(char byte) {
  // The bytes of a UTF-8 character after its first have the form 10xxxxxx: in C3 A9, C3 starts a
  // character and A9 doesn't.
  return (static_cast<unsigned char>(byte) & 0xC0) != 0x80;
}

bool isControl(std::string_view character) {
  return character < " " || character == "\x7F" || (character >= "\xC2\x80" && character < "\xC2\xA0");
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
  m_selection = create<ShapeNode>();
  addChild(m_selection, -1);
  m_label = create<Label>();
  m_label->setAnchor(0, 0.5F);
  addChild(m_label);
  // Comes after the parts are made, since setSize calls show, which needs the label and the
  // selection to exist.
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
  // A caret at the end stays at the end of the new text. Elsewhere it keeps its byte offset, moved
  // on to the next start of a character: offset 2 in a text of the bytes 61 C3 A9 becomes 3.
  const bool wasAtEnd = m_caret == m_text.size();
  m_text = text;
  while (m_caret < m_text.size() && !startsCharacter(m_text[m_caret])) ++m_caret;
  if (wasAtEnd || m_caret > m_text.size()) m_caret = m_text.size();
  m_mark = m_caret;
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

std::string EditBox::shown() const {
  return std::string(m_text).insert(m_caret, m_composed);
}

// The order matters: rows() reads the label's box, so that is set before scrolling, and pointOf
// reads the label's position, so the selection comes last.
void EditBox::show() {
  const std::string text = shown();
  m_label->setText(text.empty() ? m_placeholder : text);
  m_label->setFontSize(text.empty() ? m_placeholderFontSize : m_fontSize);
  m_label->setColor(text.empty() ? PLACEHOLDER_COLOR : m_textColor);
  if (m_hasLines) m_label->setBox({room(), 0});
  scrollToCaret();
  if (m_hasLines) {
    m_label->setPosition(PADDING, size().height + m_scroll);
  } else {
    m_label->setPosition(PADDING - m_scroll, size().height / 2);
  }
  showSelection();
}

// A long text shows its beginning while nobody edits it.
void EditBox::scrollToCaret() {
  if (!isEditing() || shown().empty()) {
    m_scroll = 0;
    return;
  }
  const Place caret = m_caret + m_composed.size();
  const float line = host().fonts().lineHeight(m_fontSize);
  const float from = m_hasLines ? line * static_cast<float>(rowOf(caret)) : width(0, caret);
  const float to = m_hasLines ? from + line : from;
  const float view = m_hasLines ? size().height : room();
  const float whole = m_hasLines ? m_label->size().height : m_label->size().width;
  // Scrolls no further than the caret needs. With a view of 100 and no scroll, a caret at 130
  // gives 30; going back to 20 then gives 20. The clamp below keeps a shortened text from leaving
  // a gap at its end.
  m_scroll = std::max(std::min(m_scroll, from), to - view);
  m_scroll = std::clamp(m_scroll, 0.0F, std::max(0.0F, whole - view));
}

void EditBox::showSelection() {
  m_selection->clear();
  if (m_caret == m_mark || !isEditing()) return;
  const Vec2 half{0, host().fonts().lineHeight(m_fontSize) / 2};
  for (const Row& row : rows()) {
    // Rows count in shown() and the selection in m_text. They agree because compose removes the
    // selection before a syllable shows.
    const Place from = std::max(row.from, selectionStart());
    const Place to = std::min(row.to, selectionEnd());
    if (from < to)
      m_selection->addRect(pointOf(from) - half, pointOf(from) + half + Vec2{width(from, to), 0},
                           SELECTION_COLOR);
  }
}

float EditBox::room() const {
  return size().width - 2 * PADDING - CARET_WIDTH;
}

std::vector<EditBox::Row> EditBox::rows() const {
  const std::string text = shown();
  std::vector<Row> rows;
  for (const Fonts::Line& line : host().fonts().breakLines(text, m_fontSize, m_label->box().width)) {
    // The offset comes from where the line's view points within `text`, so that string has to
    // outlive the loop.
    const auto from = static_cast<Place>(line.text.data() - text.data());
    rows.push_back({from, from + line.text.size()});
  }
  return rows;
}

// A place between two rows of a wrapped word shows at the beginning of the second.
std::size_t EditBox::rowOf(Place place) const {
  const std::vector<Row> all = rows();
  // The last row that begins at or before the place: with rows from 0 and 6, place 5 is in row 0
  // and place 6 in row 1.
  return static_cast<std::size_t>(std::ranges::upper_bound(all, place, {}, &Row::from) - all.begin()) - 1;
}

float EditBox::width(Place from, Place to) const {
  return host().fonts().breakLines(shown().substr(from, to - from), m_fontSize).back().width;
}

Vec2 EditBox::pointOf(Place place) const {
  const std::size_t row = rowOf(place);
  // Spaces at the end of a wrapped row may reach out of the box.
  const float right = std::min(width(rows()[row].from, place), m_hasLines ? room() : INFINITY);
  const float line = host().fonts().lineHeight(m_fontSize);
  return {m_label->x() + right,
          m_hasLines ? m_label->y() - line * (static_cast<float>(row) + 0.5F) : size().height / 2};
}

EditBox::Place EditBox::placeAt(Vec2 point) const {
  const std::vector<Row> all = rows();
  const float line = host().fonts().lineHeight(m_fontSize);
  const float down = m_hasLines ? (m_label->y() - point.y) / line : 0;
  const auto index = static_cast<std::size_t>(std::clamp(down, 0.0F, static_cast<float>(all.size() - 1)));
  const Row row = all[index];
  // Where the next row begins at the very place this one ends, as with 0 to 5 and 5 to 9, rowOf
  // gives place 5 to the second. So the first row's last place is the one before its last
  // character.
  const bool breaksWord = index + 1 < all.size() && all[index + 1].from == row.to;
  const Place last = breaksWord ? before(row.to) : row.to;
  Place place = row.from;
  while (place < last) {
    const Place next = behind(place);
    // A point left of a character's middle goes before it, one to the right behind it: with edges
    // at 10 and 20, x = 14 stays and 16 moves on.
    const float middle = (width(row.from, place) + width(row.from, next)) / 2;
    if (m_label->x() + middle > point.x) break;
    place = next;
  }
  return place;
}

EditBox::Place EditBox::before(Place place) const {
  while (place > 0 && !startsCharacter(m_text[--place])) {
  }
  return place;
}

EditBox::Place EditBox::behind(Place place) const {
  while (place < m_text.size() && ++place < m_text.size() && !startsCharacter(m_text[place])) {
  }
  return place;
}

bool EditBox::isEditing() const {
  return host().input().edited() == this;
}

void EditBox::beginEditing() {
  if (isEditing()) return;
  if (EditBox* other = host().input().edited()) other->endEditing();
  host().input().setEdited(this);
  moveCaret(m_text.size(), false);
  if (m_delegate) m_delegate->editingBegan(this);
}

void EditBox::endEditing() {
  if (!isEditing()) return;
  finishSyllable();
  host().input().setEdited(nullptr);
  // Only when the box is no longer the edited one does show scroll back to the beginning and drop
  // the marking of the selection.
  show();
  if (m_delegate) m_delegate->editingEnded(this);
}

void EditBox::compose(std::string_view text) {
  if (!text.empty() && m_caret != m_mark) replace(selectionStart(), selectionEnd(), "");
  m_composed = text;
  show();
}

void EditBox::finishSyllable() {
  // Passes a copy, because type clears m_composed before it reads its argument.
  if (!m_composed.empty()) type(std::string(m_composed));
}

void EditBox::type(std::string_view text) {
  m_composed.clear();
  const std::string_view replaced =
      std::string_view(m_text).substr(selectionStart(), selectionEnd() - selectionStart());
  // The characters that remain once the selection is gone. With a limit of 5, a full text and 2 of
  // them selected, this is 3, so 2 more fit. A negative limit means none.
  auto characters =
      std::ranges::count_if(m_text, startsCharacter) - std::ranges::count_if(replaced, startsCharacter);
  std::string typed;
  while (!text.empty()) {
    const auto next = std::find_if(text.begin() + 1, text.end(), startsCharacter);
    const std::string_view character(text.begin(), next);
    text.remove_prefix(character.size());
    // In a single line, a pasted line break isn't text.
    if (isControl(character) && !(character == "\n" && m_hasLines)) continue;
    if (m_limit >= 0 && ++characters > m_limit) break;
    typed += character;
  }
  replace(selectionStart(), selectionEnd(), typed);
}

void EditBox::replace(Place from, Place to, std::string_view text) {
  std::string changed = m_text;
  changed.replace(from, to - from, text);
  m_caret = m_mark = from + text.size();
  const bool isNew = changed != m_text;
  m_text = changed;
  show();
  // The delegate gets the local copy, so the string it was given stays the same if it sets another
  // text. Typing the same over a selection isn't reported.
  if (isNew && m_delegate) m_delegate->textChanged(this, changed);
}

void EditBox::press(EditKey key, bool selects) {
  finishSyllable();
  // Finishing the syllable can call the delegate, which may have ended editing.
  if (!isEditing()) return;
  const Place from = selectionStart();
  const Place to = selectionEnd();
  switch (key) {
    case EditKey::SelectAll:
      m_mark = 0;
      m_caret = m_text.size();
      return show();
    case EditKey::Copy:
    case EditKey::Cut:
      if (from == to) return;
      host().desktop().copy(m_text.substr(from, to - from));
      if (key == EditKey::Cut) replace(from, to, "");
      return;
    case EditKey::Paste:
      return type(host().desktop().paste());
    case EditKey::Erase:
      return replace(from == to ? before(from) : from, to, "");
    case EditKey::Delete:
      return replace(from, from == to ? behind(to) : to, "");
    case EditKey::Return:
      return pressReturn();
    default:
      return moveCaret(destination(key, selects), selects);
  }
}

void EditBox::moveCaret(Place place, bool selects) {
  m_caret = place;
  if (!selects) m_mark = place;
  show();
}

EditBox::Place EditBox::destination(EditKey key, bool selects) const {
  const bool leavesSelection = m_caret != m_mark && !selects;
  const auto isSpace = [this](Place place) { return m_text[place] == ' ' || m_text[place] == '\n'; };
  const Vec2 line{0, host().fonts().lineHeight(m_fontSize)};
  Place place = m_caret;
  switch (key) {
    case EditKey::Left:
      return leavesSelection ? selectionStart() : before(place);
    case EditKey::Right:
      return leavesSelection ? selectionEnd() : behind(place);
    // Spaces first, then the word: in "ab cd " from 6 to 5, then to 3. Going byte by byte is
    // enough, as neither a space nor a line break occurs inside a longer UTF-8 character.
    case EditKey::WordLeft:
      while (place > 0 && isSpace(place - 1)) --place;
      while (place > 0 && !isSpace(place - 1)) --place;
      return place;
    case EditKey::WordRight:
      while (place < m_text.size() && !isSpace(place)) ++place;
      while (place < m_text.size() && isSpace(place)) ++place;
      return place;
    case EditKey::Up:
      return placeAt(pointOf(place) + line);
    case EditKey::Down:
      return placeAt(pointOf(place) - line);
    case EditKey::LineStart:
      return rows()[rowOf(place)].from;
    case EditKey::LineEnd:
      // No character's middle lies beyond infinity, so placeAt runs to the last place that shows
      // in this row. Where a word is broken, that isn't the row's `to`.
      return placeAt({INFINITY, pointOf(place).y});
    case EditKey::TextEnd:
      return m_text.size();
    default:
      return 0;
  }
}

void EditBox::pressReturn() {
  if (m_hasLines) return type("\n");
  // Editing is over before the delegate hears of the return, so it can begin editing again from
  // there.
  endEditing();
  if (m_delegate) m_delegate->returned(this);
}

bool EditBox::touchBegan(const Touch& touch) {
  return covers(touch.position);
}

void EditBox::touchEnded(const Touch& touch) {
  if (!covers(touch.position)) return;
  finishSyllable();
  // What the player aimed at may move when editing begins, or be another text then.
  const Place place = placeAt(fromScreen(touch.position));
  const std::string text = m_text;
  beginEditing();
  if (isEditing() && m_text == text) moveCaret(place, false);
}

void EditBox::drawChildren(Canvas* canvas, const Affine& toPixels) {
  if (!canvas) return Node::drawChildren(canvas, toPixels);
  const auto [width, height] = size();
  canvas->beginClip(std::array<Vec2, 4>{{{0, 0}, {width, 0}, {width, height}, {0, height}}}, toPixels,
                    Canvas::Keep::Inside);
  Node::drawChildren(canvas, toPixels);
  // With CARET_FRAMES at 10, the caret shows in frames 0 to 9, is hidden in 10 to 19, and so on.
  if (isEditing() && host().frames() / CARET_FRAMES % 2 == 0) {
    const Vec2 half{0, std::min(m_fontSize, height) / 2};
    const Vec2 caret = pointOf(m_caret + m_composed.size()) + Vec2{CARET_WIDTH / 2, 0};
    canvas->line(caret - half, caret + half, CARET_WIDTH, toPixels, {m_textColor, 255});
  }
  canvas->endClip();
}

}  // namespace engine
