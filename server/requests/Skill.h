#pragma once

#include <string>

#include "server/Fields.h"
#include "server/Player.h"
#include "server/Refusal.h"
#include "server/Row.h"

namespace server {

// A skill's next level is paid in gift cards, as the game has shown it.
inline void raiseSkill(Exchange& exchange, const std::string& skill, int highest, int (*priceAt)(int level)) {
  const std::int64_t level = exchange.player.number(skill);
  if (exchange.fields.number("level") != level || level >= highest) refuseDamaged("level");
  const int price = priceAt(static_cast<int>(level));
  if (exchange.fields.number("giftCard") != price) refuseDamaged("giftCard");
  exchange.player.pay("giftCard", price);
  exchange.player.set(skill, level + 1);
}

}  // namespace server
