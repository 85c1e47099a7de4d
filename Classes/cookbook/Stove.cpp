/*
 * Keeps the timetable of a row of dishes that are cooked one after the other. Each dish carries
 * its own end time on the server clock; enqueue chains a new one to the end of the last,
 * changeEndTime shortens the chain, and a boost recalculates the ends. The dishes themselves are
 * held by the subclass and reached by place through getCookingInfo.
 */
#include "cookbook/Stove.h"

#include <algorithm>
#include <vector>

#include "Kelpmoor.h"
#include "engine/Host.h"
#include "engine/system/Clock.h"
#include "rules/Cooking.h"
#include "user/UserManager.h"

// --- What it cooks ---

int Stove::cookingCount() const {
  // The first empty place ends the count, so the places must be filled without gaps.
  int count = 0;
  while (getCookingInfo(count)) ++count;
  return count;
}

int Stove::indexOf(const Cooking* cooking) const {
  for (int place = 0; const Cooking* one = getCookingInfo(place); ++place)
    if (one == cooking) return place;
  return -1;
}

// With three dishes and four open places the answer is 3; with three open places it is -1.
int Stove::getEmptySlot() const {
  const int next = cookingCount();
  return next < openSlots() ? next : -1;
}

// --- Its time ---

int Stove::getTimeLeft(const Cooking& cooking) const {
  const UserManager& user = *m_kelpmoor->userManager;
  // During a boost each second counts for several, so the clock needs its fractions.
  const double now =
      isBoosted() ? engine::host().clock().now() + player().timeDiff : user.getServerTimeSecs();
  return std::max(static_cast<int>(rules::workLeft(now, cooking.endTime, getBoostEndTime())), 0);
}

int Stove::getWork(int place) const {
  const int known = getCookingInfo(place)->sec;
  const RecipeValues* recipe = getFoodInfo(place);
  // A dish that doesn't know its work (0) falls back on its recipe, if there is one.
  return known == 0 && recipe ? recipe->sec : known;
}

void Stove::enqueue(Cooking& cooking, int seconds) const {
  const double now = m_kelpmoor->userManager->getServerTimeSecs();
  cooking.slotId = cookingCount();
  cooking.sec = seconds;
  cooking.status = Cooking::COOKING;
  // For the first dish this asks for place -1, which has to answer null. If it is 1000 now and the
  // one before ends at 1300, the new one starts at 1300; if that ends at 1000.5, it starts at
  // 1000.
  const Cooking* before = getCookingInfo(cooking.slotId - 1);
  // For less than a second nobody waits.
  cooking.creDate = before && before->endTime - now >= 1 ? before->endTime : now;
  cooking.setCookingEndTime(cooking.creDate, seconds, isBoosted() ? getBoostEndTime() : 0);
}

void Stove::changeEndTime(int place) {
  if (!getCookingInfo(place)) return;
  // The ends are copied out by place, moved together and written back by the same index, so the
  // dishes must not change in between.
  std::vector<rules::Cooking> times;
  for (int i = 0; const Cooking* cooking = getCookingInfo(i); ++i)
    times.emplace_back(cooking->endTime, cooking->status == Cooking::DONE);
  rules::moveUp(times, place, m_kelpmoor->userManager->getServerTimeSecs(), getBoostEndTime());
  for (int i = 0; Cooking* cooking = getCookingInfo(i); ++i) cooking->endTime = times[i].end;
}

void Stove::deleteCooking(int place) {
  // Must come first: after the removal this place would belong to the next dish.
  changeEndTime(place);
  removeCookingInfo(place);
}

// --- Its boost ---

int Stove::getBoostSecondsLeft() const {
  // Fractions are cut off, so with 0.6 seconds left the boost already counts as over.
  return std::max(0, static_cast<int>(getBoostEndTime() - m_kelpmoor->userManager->getServerTimeSecs()));
}

void Stove::onBoostCompleted() {
  const double now = m_kelpmoor->userManager->getServerTimeSecs();
  const double end = now + rules::BOOST_SECONDS;
  setBoost(now, end);
  // Finished dishes keep their end. For the others, the seconds up to the old end are the work
  // that is spread anew over the boost.
  for (int place = 0; Cooking* cooking = getCookingInfo(place); ++place)
    if (cooking->status == Cooking::COOKING)
      cooking->endTime = rules::endOfWork(now, static_cast<int>(cooking->endTime - now), end);
}
