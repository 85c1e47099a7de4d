#pragma once

#include <cstdint>
#include <string>

#include "Classes/rules/Prices.h"
#include "server/Fields.h"
#include "server/Player.h"
#include "server/Row.h"

namespace server {

// As many of each of the three kinds as the request asks for.
inline void buyParts(Exchange& exchange, const std::string& part) {
  for (int kind = 1; kind <= 3; ++kind) {
    const std::int64_t count = exchange.fields.amount("item" + std::to_string(kind));
    exchange.player.pay("cash", count * rules::PART_PRICE);
    exchange.player.earn(part + std::to_string(kind), count);
  }
}

}  // namespace server
