#include "shop/Notices.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"

namespace {

// What comes with the player's own cooking or a tutorial is told while the server still answers, too.
bool waitsForServer(Notice what) {
  switch (what) {
    case Notice::SEASON_OPENS:
    case Notice::LEGEND_RECIPE:
    case Notice::LEVEL_UP:
    case Notice::SOCIAL_LEVEL_UP:
      return true;
    default:
      return false;
  }
}

}  // namespace

void Notices::add(Notice what, std::function<void()> show, When when) {
  const auto place = std::ranges::upper_bound(m_waiting, what, {}, &Entry::what);
  m_waiting.insert(place, {what, std::move(show), when});
}

bool Notices::has(Notice what) const {
  return std::ranges::find(m_waiting, what, &Entry::what) != m_waiting.end();
}

void Notices::process(int shownFloor) {
  if (m_waiting.empty() || m_kelpmoor->isBlackObject()) return;
  const bool isAnswering = m_kelpmoor->isSpinnerEnabled();
  const auto next = std::ranges::find_if(m_waiting, [&](const Entry& entry) {
    return (entry.when.floor == ANY_FLOOR || entry.when.floor == shownFloor) &&
           !(isAnswering && waitsForServer(entry.what));
  });
  if (next == m_waiting.end() || next->when.delay-- > 0) return;
  const Entry notice = std::move(*next);
  m_waiting.erase(next);
  notice.show();
}
