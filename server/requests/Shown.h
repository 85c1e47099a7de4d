#pragma once

#include <algorithm>
#include <cstdint>
#include <string>

#include "server/Fields.h"
#include "server/Game.h"
#include "server/Player.h"
#include "server/Refusal.h"
#include "server/Row.h"
#include "server/requests/Absence.h"

namespace server {

// The game asks the player by its own clock, which may run ahead, and the request may have waited until those
// before it were answered. So many seconds are nobody's fault.
inline constexpr std::int64_t LATENESS = 60;

// The moment that a request tells of. A report that was lost is sent again, and may come days later; but not
// after a login, from which on the game tells of today. Nor does anybody report their own restaurant while
// they are in another one.
inline std::int64_t toldAt(const Exchange& exchange) {
  const bool isReport = isOpen(exchange.player) && !isOut(exchange.fields);
  return isReport ? exchange.player.number("seenAt") : exchange.game.now();
}

// Pays what the player was shown, where a price falls with time. `least` is the price that it has fallen to
// by now, reckoned with LATENESS.
inline void payShown(Exchange& exchange, const std::string& balance, std::int64_t least) {
  const std::int64_t shown = exchange.fields.amount(balance);
  if (shown < least) throw Refusal{NOT_POSSIBLE, {"가격이 맞지 않습니다.", "This costs more than that."}};
  exchange.player.pay(balance, shown);
}

// Pays for having at once what would come by itself after so many seconds, at a price that falls until then.
inline void payNotToWait(Exchange& exchange, std::int64_t seconds, std::int64_t (*price)(std::int64_t)) {
  if (seconds < -LATENESS) throw Refusal{NOT_POSSIBLE, {"이미 와 있어요.", "There is nothing to wait for."}};
  payShown(exchange, "cash", std::max<std::int64_t>(price(seconds - LATENESS), 1));
}

// The moment from which the next time of waiting counts. Who had something early, because of that minute,
// waits as much longer for the next.
inline std::int64_t beginWaiting(std::int64_t now, std::int64_t secondsLeft) {
  return now + std::max<std::int64_t>(secondsLeft, 0);
}

}  // namespace server
