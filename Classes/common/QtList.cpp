/*
 * Follows the offset of a list to tell its direction, and works out pages and thumb sizes from it.
 * Horizontal offsets fall from 0 towards minOffset() as the list goes right, which is why the page
 * sums subtract them.
 */
#include "common/QtList.h"

#include <algorithm>

namespace {

constexpr float PAGE_SECONDS = 1;
constexpr int SHORTEST_THUMB = 68;

QtList::Way wayFrom(engine::Vec2 last, engine::Vec2 now) {
  if (last == engine::Vec2{} || last == now) return QtList::Way::None;
  if (last.x != now.x) return now.x < last.x ? QtList::Way::Left : QtList::Way::Right;
  return now.y < last.y ? QtList::Way::Down : QtList::Way::Up;
}

}  // namespace

void QtList::scrolled() {
  if (!m_tracking) return;
  ListView::scrolled();
  m_way = wayFrom(m_lastOffset, offset());
  m_lastOffset = offset();
  if (m_handler) m_handler->listScrolled();
}

int QtList::getScrollY() const {
  return static_cast<int>(offset().y - minOffset().y);
}

int QtList::getThumbLength(int track, float content) {
  const auto length = static_cast<float>(track);
  // A track of 500 with content of 1000 gives 250; content of 5000 would give 50 and is raised to
  // 68.
  return content <= length ? track : std::max(SHORTEST_THUMB, static_cast<int>(length * length / content));
}

int QtList::getTotalPage() const {
  return static_cast<int>((contentSize().width - 1) / viewSize().width + 1);
}

int QtList::getPage() const {
  const float view = viewSize().width;
  const int page = static_cast<int>((view * 0.5F - offset().x) / view + 1);
  return std::max(1, std::min(page, getTotalPage()));
}

void QtList::turnPage(int views) {
  const int view = static_cast<int>(viewSize().width);
  // The check for 0 comes first, since the remainder would otherwise divide by zero.
  if (view == 0 || static_cast<int>(offset().x) % view != 0) return;
  const float target = offset().x + static_cast<float>(views * view);
  setOffset({std::clamp(target, minOffset().x, maxOffset().x), 0}, PAGE_SECONDS);
}
