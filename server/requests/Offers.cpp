/*
 * Decides whether a month's offers still count, and tells a player at login which month it is and
 * when it begins and ends.
 */
#include "server/requests/Offers.h"

#include "server/Features.h"
#include "server/Game.h"
#include "server/requests/Calendar.h"
#include "server/requests/Events.h"

namespace server {

bool wasMonth(int month, const Game& game) {
  const auto isMonth = [month](std::int64_t time) { return localDay(time).tm_mon + 1 == month; };
  return isMonth(game.now()) || isMonth(game.now() - KEPT_OFFER);
}

void tellMonth(Player& shown, const Game& game) {
  std::tm first = localDay(game.now());
  first.tm_mday = 1;
  std::tm next = first;
  // In December this makes tm_mon 12, which midnight() has to carry into January.
  ++next.tm_mon;
  shown.set("month", first.tm_mon + 1);
  shown.set("startTime", midnight(first));
  shown.set("endTime", midnight(next));
}

const Feature features::offers = {
    .dayValues = "themeOffset month startTime endTime",
    .atLogin = tellMonth,
};

}  // namespace server
