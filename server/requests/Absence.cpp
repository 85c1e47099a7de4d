#include "server/requests/Absence.h"

#include <algorithm>

#include "server/Fields.h"
#include "server/Game.h"
#include "server/Request.h"
#include "server/Row.h"
#include "server/requests/Shown.h"

namespace server {

void closeRestaurant(Player& player, std::int64_t clockDifference) {
  player.set("isOpen", 0);
  player.set("lateBy", 0);
  player.set("clockDifference", clockDifference);
}

void openRestaurant(Exchange& exchange) {
  exchange.player.set("isOpen", 1);
  followRestaurant(exchange.player, exchange.game, exchange.request);
}

void followRestaurant(Player& player, const Game& game, const Request& request) {
  if (player.number("isOpen") == 0) {
    player.set("lateBy", std::max(player.number("lateBy"), game.now() - player.number("heardAt")));
    return;
  }
  const std::int64_t asked =
      request.date() == 0 ? game.now() : request.date() + player.number("clockDifference");
  // Nothing tells of a time before the last request was heard, but for what was under way by then, and for
  // reports that follow a late one and are as late. Otherwise whoever stops their clock would keep a boat at
  // the dock, and an event for ever.
  const std::int64_t silence = game.now() - player.number("heardAt");
  const std::int64_t latest = std::max(player.number("lateBy"), silence + LATENESS);
  const std::int64_t earliest = std::max(player.number("seenAt"), game.now() - latest);
  player.set("seenAt", std::clamp(asked, std::min(earliest, game.now()), game.now()));
  player.set("lateBy", game.now() - player.number("seenAt"));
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
