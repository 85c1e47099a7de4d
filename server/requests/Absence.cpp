#include "server/requests/Absence.h"

#include <algorithm>

#include "server/Fields.h"
#include "server/Game.h"
#include "server/Request.h"
#include "server/Row.h"
#include "server/requests/Shown.h"

namespace server {

void closeRestaurant(Player& player, const Game& game, std::int64_t clockDifference) {
  if (isOpen(player)) player.set("returnedAt", game.now());
  player.set("clockDifference", clockDifference);
}

void openRestaurant(Exchange& exchange) {
  Player& player = exchange.player;
  player.set("seenAt", std::max(player.number("seenAt"), player.number("returnedAt")));
  player.set("returnedAt", 0);
  followRestaurant(player, exchange.game, exchange.request);
}

bool isOpen(const Player& player) {
  return player.number("returnedAt") == 0;
}

void followRestaurant(Player& player, const Game& game, const Request& request) {
  if (!isOpen(player)) return;
  const std::int64_t now = game.now();
  const std::int64_t asked = request.date() == 0 ? now : request.date() + player.number("clockDifference");
  // A request may tell of the silence before it, and the next one of a moment that is as long ago. Otherwise
  // whoever stops their clock would keep a boat at the dock, and an event for ever.
  const std::int64_t seen = player.number("seenAt");
  const std::int64_t heard = player.number("heardAt");
  const std::int64_t earliest = std::max(seen, std::min(heard - LATENESS, seen + now - heard));
  player.set("seenAt", std::clamp(asked, std::min(earliest, now), now));
}

bool isOut(const Fields& fields) {
  const bool isOtherBook = fields.has("receiverId") && fields.number("receiverId") != fields.number("userId");
  const bool isAnyBook = fields.has("noteIds") || fields.has("noteId");
  return fields.has("friendId") || fields.has("friendIdList") || isOtherBook || isAnyBook;
}

std::int64_t secondsAway(const Player& player, const Game& game) {
  return game.now() - player.number("seenAt");
}

}  // namespace server
