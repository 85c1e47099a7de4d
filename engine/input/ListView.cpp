/*
 * Scrolls a row of cells by moving the container that holds them, whose position is the offset.
 * Each change of offset goes through `moveTo` and `scrolled` to `layOutCells`, which lets go of
 * cells out of sight and asks the source for those that came in. The layout, `place` and `tapCell`
 * all read m_starts, so `measure` has to run whenever the count or sizes change. Touches, the
 * wheel and timed offsets share m_motion, which says who moves the list at present, and `animate`
 * carries that on frame by frame.
 */
#include "engine/input/ListView.h"

#include <algorithm>
#include <array>
#include <utility>

#include "engine/Host.h"
#include "engine/draw/Canvas.h"
#include "engine/input/Input.h"

namespace engine {

namespace {

constexpr float GLIDE_FRICTION = 0.85F;  // of the speed is left after a frame
constexpr float BEYOND_END = 0.5F;       // of a movement happens where there is nothing more to see
constexpr float SLOWEST_GLIDE = 1;       // units a frame
constexpr float FASTEST_AIM = 5;         // at which the player still presses what they see
constexpr float SPRING_BACK_SECONDS = 0.2F;
constexpr float WHEEL_STEP = 100;  // units a notch
constexpr float WHEEL_SECONDS = 0.15F;

}  // namespace

Size ListSource::cellSize(ListView* list, int) {
  return list->viewSize();
}

bool ListView::init(ListSource* source, Size view, Node* container) {
  m_source = source;
  // One entry even without cells, since the layout steps one past the beginning and one back from
  // the end. Cells appear only with `reload` or `refresh`.
  m_starts.assign(1, 0);
  m_container = container ? container : create<Node>();
  addChild(m_container);
  setSize(view);
  setTouchPriority(0);
  return true;
}

void ListView::setTouchPriority(int priority) {
  listen({.mode = Touches::Single, .swallows = false, .priority = priority, .besideChildren = true});
}

// Cells

void ListView::reload() {
  // Stops a layout that is just asking the source for cells, should the source call this from
  // there.
  ++m_layouts;
  while (!m_shown.empty()) letGo(m_shown.front());
  measure();
  setOffset(firstOffset());
}

void ListView::refresh() {
  // Kept as a distance from the first cell, because a vertical list's first offset depends on its
  // length. With a view of 300 and content of 1000, offset -600 is 100 past -700; if the content
  // grows to 1200, it becomes -800.
  const Vec2 passed = offset() - firstOffset();
  measure();
  // A copy, as `letGo` and `show` change m_shown during the loop.
  const std::vector<Ref<ListCell>> before = m_shown;
  for (ListCell* cell : before) {
    const int index = cell->index();
    // Asked while the old cell is still shown, so the source can't get that one from the free
    // queue.
    ListCell* now = index + 1 < std::ssize(m_starts) ? m_source->cellAt(this, index) : nullptr;
    if (now == cell) {
      place(cell);
    } else {
      letGo(cell);
      if (now) show(now, index);
    }
  }
  const Vec2 there = firstOffset() + passed;
  // A moving list may stand beyond its end for now; only one at rest is put back at once.
  moveTo(m_motion == Motion::None ? withinLimits(there) : there);
}

void ListView::measure() {
  const int count = m_source ? m_source->cellCount(this) : 0;
  m_starts.assign(1, 0);
  for (int i = 0; i < count; ++i) {
    const Size cell = m_source->cellSize(this, i);
    // Cells of 40, 60 and 50 give 0, 40, 100, 150: one entry more than there are cells, so cell i
    // lies between entries i and i + 1.
    m_starts.push_back(m_starts.back() + (isHorizontal() ? cell.width : cell.height));
  }
  const float length = m_starts.back();
  m_content = isHorizontal() ? Size{length, size().height} : Size{size().width, length};
  m_container->setSize(m_content);
}

void ListView::scrolled() {
  layOutCells();
  if (m_delegate) m_delegate->scrolled(this);
}

void ListView::layOutCells() {
  // The source may have lost rows since it was measured.
  const int present = m_source ? m_source->cellCount(this) : 0;
  const unsigned layout = ++m_layouts;

  // How far the view has gone from the start of the content, in either direction. A vertical view
  // of 300 on content of 1000 gives 0 at offset -700 and 100 at -600.
  const float from = isHorizontal() ? -offset().x : offset().y - (size().height - m_content.height);
  const float to = from + (isHorizontal() ? size().width : size().height);
  const auto ends = m_starts.begin() + 1;
  // The first cell that ends after `from`; `behind` is the first that begins at `to` or later.
  // With starts 0, 40, 100, 150 and a view from 40 to 100 they are 1 and 2, so cells that merely
  // touch the edge stay out.
  const int first = static_cast<int>(std::upper_bound(ends, m_starts.end(), from) - ends);
  const int behind =
      static_cast<int>(std::lower_bound(m_starts.begin(), m_starts.end() - 1, to) - m_starts.begin());

  const std::vector<Ref<ListCell>> before = m_shown;
  for (ListCell* cell : before) {
    if (cell->index() < first || cell->index() >= behind) letGo(cell);
  }
  for (int i = first; i < std::min(behind, present); ++i) {
    if (cellInSight(i)) continue;
    ListCell* cell = m_source->cellAt(this, i);
    // The source moved or reloaded the list from within `cellAt`. That newer layout has done the
    // work, and this range is out of date.
    if (layout != m_layouts) return;
    if (cell) show(cell, i);
  }
  // Some sources make new cells instead, and never take those that wait.
  while (m_free.size() > m_shown.size()) m_free.pop_front();
}

void ListView::show(ListCell* cell, int index) {
  // Sources that keep their cells hand back one that waits in the queue.
  std::erase(m_free, cell);
  // The source may also return a cell shown at another index, which would otherwise stand in
  // m_shown twice.
  std::erase(m_shown, cell);
  cell->m_index = index;
  place(cell);
  m_container->addChild(cell);
  m_shown.insert(std::ranges::upper_bound(m_shown, index, {}, &ListCell::m_index), cell);
}

void ListView::place(ListCell* cell) const {
  const int index = cell->m_index;
  // Vertical positions count from the bottom: with 40, 60 and 50 the first cell stands at 150 - 40
  // = 110 and the last at 0.
  cell->setPosition(isHorizontal() ? Vec2{m_starts[index], 0}
                                   : Vec2{0, m_content.height - m_starts[index + 1]});
}

void ListView::letGo(ListCell* cell) {
  host().input().dropClaims(cell);
  m_container->removeChild(cell);
  // Queued before it leaves m_shown, so that a reference holds the cell throughout.
  m_free.emplace_back(cell);
  std::erase(m_shown, cell);
}

ListCell* ListView::takeFreeCell() {
  if (m_free.empty()) return nullptr;
  const Ref<ListCell> cell = std::move(m_free.front());
  m_free.pop_front();
  return cell;
}

ListCell* ListView::cellInSight(int index) const {
  const auto found = std::ranges::find(m_shown, index, [](const ListCell* cell) { return cell->index(); });
  return found == m_shown.end() ? nullptr : found->get();
}

// Offsets

Vec2 ListView::minOffset() const {
  // A short vertical list gets a positive value here: 300 - 100 = 200. `maxOffset` rises to the
  // same 200, which pins the content to the top and keeps the bounds in order for the clamp.
  return isHorizontal() ? Vec2{std::min(0.0F, size().width - m_content.width), 0}
                        : Vec2{0, size().height - m_content.height};
}

Vec2 ListView::maxOffset() const {
  return isHorizontal() ? Vec2{} : Vec2{0, std::max(0.0F, minOffset().y)};
}

Vec2 ListView::withinLimits(Vec2 offset) const {
  const Vec2 min = minOffset();
  const Vec2 max = maxOffset();
  return {std::clamp(offset.x, min.x, max.x), std::clamp(offset.y, min.y, max.y)};
}

void ListView::resize(Size view) {
  // Worked out before the size changes. A vertical view that grows from 300 to 400 moves its
  // offset up by 100, as its first offset does.
  const Vec2 place = offset() + Vec2{0, view.height - size().height};
  setSize(view);
  setOffset(withinLimits(place));
}

void ListView::setOffset(Vec2 offset) {
  // Under a finger the list stays held, so the drag goes on from the new offset.
  if (m_motion != Motion::Held) m_motion = Motion::None;
  moveTo(offset);
}

void ListView::setOffset(Vec2 offset, float seconds) {
  if (seconds <= 0) return setOffset(offset);
  // This takes the list from a finger too: the rest of that touch is ignored, as the touch methods
  // look for Held.
  m_motion = Motion::Timed;
  m_dragged = false;
  m_from = this->offset();
  m_to = offset;
  m_time = 0;
  m_duration = seconds;
  startAnimating();
}

// Also where the offset stays the same: a list that was reloaded while it didn't lay out its cells gets them
// now.
void ListView::moveTo(Vec2 offset) {
  m_container->setPosition(offset);
  scrolled();
}

// Touches

bool ListView::touchBegan(const Touch& touch) {
  if (!admitsTouch(touch.position)) return false;
  // Read before the motion changes. A touch that stops a fast list counts as a drag from the
  // start, so it taps no cell.
  m_dragged = isGliding();
  m_motion = Motion::Held;
  m_speed = {};
  m_restedFrames = 0;
  startAnimating();
  return true;
}

void ListView::touchMoved(const Touch& touch) {
  if (m_motion != Motion::Held) return;
  // Stays set when the finger comes back to where it started.
  m_dragged = m_dragged || (touch.position - touch.start).length() > TAP_RADIUS;
  if (!m_dragged) return;
  Vec2 way = fromScreen(touch.position) - fromScreen(touch.previous);
  (isHorizontal() ? way.y : way.x) = 0;
  if (offset() != withinLimits(offset())) way = way * BEYOND_END;
  m_speed = way;
  m_restedFrames = 0;
  moveTo(offset() + way);
}

void ListView::touchEnded(const Touch& touch) {
  if (m_motion != Motion::Held) return;
  const bool tapped = !m_dragged;
  // Released before the tap is reported, so that whatever movement the delegate starts isn't
  // replaced by the glide.
  release(m_speed);
  if (tapped) tapCell(touch);
}

void ListView::touchLost() {
  if (m_motion == Motion::Held) release({});
}

void ListView::tapCell(const Touch& touch) {
  const Vec2 point = m_container->fromScreen(touch.position);
  const float along = isHorizontal() ? point.x : m_content.height - point.y;
  // The last start at or before the point belongs to the tapped cell: with 0, 40, 100, 150 a tap
  // at 40 gives cell 1. Points outside give -1 or the count, for which no cell is in sight.
  const auto next = std::ranges::upper_bound(m_starts, along);
  ListCell* cell = cellInSight(static_cast<int>(next - m_starts.begin()) - 1);
  if (cell && m_delegate) m_delegate->cellTouched(this, cell);
}

bool ListView::admitsTouch(Vec2 screen) const {
  return covers(screen);
}

void ListView::wheelTurned(Vec2 /*screen*/, float notches) {
  if (m_motion == Motion::Held) return;
  // Counted from the goal of a running movement, so quick notches add up: two towards the player
  // from -700 lead to -500, wherever the first has got to.
  const Vec2 from = m_motion == Motion::Timed ? m_to : offset();
  const float way = notches * WHEEL_STEP;
  setOffset(withinLimits(from + (isHorizontal() ? Vec2{way, 0} : Vec2{0, -way})), WHEEL_SECONDS);
}

// Movement

void ListView::release(Vec2 speed) {
  m_dragged = false;
  m_speed = speed;
  // Also with no speed, because `glide` is what brings a list back from beyond its end.
  m_motion = Motion::Gliding;
  startAnimating();
}

void ListView::animate(float seconds) {
  switch (m_motion) {
    case Motion::None:
      return stopAnimating();
    case Motion::Held:
      // A finger that rests before it lifts gives the list no speed.
      if (++m_restedFrames > 1) m_speed = {};
      return;
    case Motion::Gliding:
      return glide();
    case Motion::Timed: {
      m_time += seconds;
      const float left = std::max(0.0F, 1 - m_time / m_duration);
      // Set before the last `moveTo`, so a movement that the delegate starts from there is kept.
      if (left == 0) m_motion = Motion::None;
      // Fast at first, slow at the end.
      return moveTo(m_to + (m_from - m_to) * (left * left));
    }
  }
}

bool ListView::isGliding() const {
  return m_motion == Motion::Gliding && m_speed.length() > FASTEST_AIM;
}

void ListView::glide() {
  const Vec2 end = withinLimits(offset());
  const bool beyondEnd = offset() != end;
  // Beyond the end 0.425 of the speed is left instead of 0.85: 10 falls to 4.25, 1.8 and 0.77, and
  // then the list springs back.
  m_speed = m_speed * (beyondEnd ? GLIDE_FRICTION * BEYOND_END : GLIDE_FRICTION);
  if (m_speed.length() >= SLOWEST_GLIDE) return moveTo(offset() + m_speed);
  if (beyondEnd) return setOffset(end, SPRING_BACK_SECONDS);
  m_motion = Motion::None;
}

void ListView::drawChildren(Canvas* canvas, const Affine& toPixels) {
  // Without a canvas there is nothing to clip, but the children are still visited.
  if (!canvas) return Node::drawChildren(canvas, toPixels);
  const auto [width, height] = size();
  const std::array<Vec2, 4> view{{{0, 0}, {width, 0}, {width, height}, {0, height}}};
  canvas->beginClip(view, toPixels, Canvas::Keep::Inside);
  Node::drawChildren(canvas, toPixels);
  canvas->endClip();
}

// Places

void ListPlace::setSize(Size size) {
  Node::setSize(size);
  for (const Ref<Node>& child : children()) {
    // Only direct children are resized, and only when the place itself gets a size.
    if (auto* list = dynamic_cast<ListView*>(child.get())) list->resize(size);
  }
}

}  // namespace engine
