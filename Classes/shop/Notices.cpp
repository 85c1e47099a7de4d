#include "shop/Notices.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "achievement/AchievementPopup.h"
#include "common/QtEffect.h"
#include "deco/DecoShop.h"
#include "engine/Host.h"
#include "engine/input/Input.h"
#include "event/EventManager2.h"
#include "event/Today.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

namespace {

// What comes with the player's own cooking or a tutorial is told while the server still answers, too.
bool waitsForServer(Notice what) {
  switch (what) {
    case Notice::SEASON_OPENS:
    case Notice::LEGEND_RECIPE:
    case Notice::LEVEL_UP:
    case Notice::SOCIAL_LEVEL_UP:
    case Notice::CALENDAR:
      return true;
    default:
      return false;
  }
}

// A new level or a reward, which would be missed below a popup; or the night's gold, which lies over all and
// would float across it.
bool isCelebrating(const Shop& scene) {
  return std::ranges::any_of(scene.children(), [](const auto& child) {
    return child->z() == Z_POPUP + 1 || (child->z() == Z_POPUP && dynamic_cast<const QtEffect*>(child.get()));
  });
}

// An achievement's notice lies over all, too, where the calendar has its title.
bool isCovered(Notice what, const Shop& scene) {
  return what == Notice::CALENDAR && std::ranges::any_of(scene.children(), [](const auto& child) {
           return dynamic_cast<const AchievementPopup*>(child.get());
         });
}

// Nothing takes the line away that the player is writing, and what a new day brings waits for the end of a
// grade test, whose clock runs on.
bool mayInterrupt(Notice what) {
  if (engine::host().input().edited()) return false;
  const bool comesAtMidnight = what == Notice::CALENDAR || what == Notice::SEASON_OPENS;
  return !comesAtMidnight || !ownRestaurant()->isInGradeTest();
}

// No popup is open. A purchase's news comes over the shop in which it was made.
bool isQuietFor(Notice what) {
  if (!mayInterrupt(what)) return false;
  if (!m_kelpmoor->isBlackObject()) return !isCelebrating(*ownFloor()) && !isCovered(what, *ownFloor());
  return what == Notice::VIP_LEVEL && !openPopups().empty() &&
         dynamic_cast<const DecoShop*>(openPopups().back().get());
}

}  // namespace

void Notices::add(Notice what, std::function<void()> show, When when) {
  const auto place = std::ranges::upper_bound(m_waiting, what, {}, &Entry::what);
  m_waiting.insert(place, {what, std::move(show), when});
}

bool Notices::has(Notice what) const {
  return std::ranges::find(m_waiting, what, &Entry::what) != m_waiting.end();
}

bool Notices::isNext() const {
  const Restaurant& home = *ownRestaurant();
  if (home.isFrozen() || m_kelpmoor->isBlackObject()) return false;
  if (m_kelpmoor->eventManager2->today->isDayAwaited() && mayInterrupt(Notice::CALENDAR)) return true;
  return std::ranges::any_of(m_waiting, [&home](const Entry& entry) {
    return mayInterrupt(entry.what) && (entry.when.floor == ANY_FLOOR || entry.when.floor == home.shownFloor);
  });
}

bool Notices::isRead() const {
  return m_shown && !openPopups().empty() && openPopups().back().get() == m_shown.get();
}

// Nothing opens under a finger: the player would miss what they press.
void Notices::process(int shownFloor) {
  if (m_waiting.empty() || engine::host().input().isTouched()) return;
  const bool isAnswering = m_kelpmoor->isSpinnerEnabled();
  const auto next = std::ranges::find_if(m_waiting, [&](const Entry& entry) {
    return isQuietFor(entry.what) && (entry.when.floor == ANY_FLOOR || entry.when.floor == shownFloor) &&
           !(isAnswering && waitsForServer(entry.what));
  });
  if (next == m_waiting.end() || next->when.delay-- > 0) return;
  const Entry notice = std::move(*next);
  m_waiting.erase(next);
  notice.show();
  m_shown = openPopups().empty() ? nullptr : openPopups().back().get();
}
