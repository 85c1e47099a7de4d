#pragma once

#include <algorithm>
#include <cstdint>
#include <string>

#include "Classes/rules/Prices.h"
#include "server/Fields.h"
#include "server/Player.h"
#include "server/Refusal.h"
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

// The same for either currency; the request names the one that was chosen.
inline void buyMissingParts(Exchange& exchange, const std::string& part) {
  const bool withDiamonds = exchange.fields.number("diamond") == 1;
  if (withDiamonds == (exchange.fields.number("cash") == 1)) refuseDamaged("cash");
  for (int kind = 1; kind <= 3; ++kind) {
    const std::int64_t count = exchange.fields.amount("item" + std::to_string(kind));
    exchange.player.pay(withDiamonds ? "diamond" : "cash",
                        count * (withDiamonds ? rules::PART_DIAMONDS : rules::PART_PRICE));
    exchange.player.earn(part + std::to_string(kind), count);
  }
}

// One part, told by its kind from 0 on.
inline void buyPart(Exchange& exchange, const std::string& part, std::int64_t kinds) {
  constexpr rules::Amount prices[] = {
      {rules::VIRORU, rules::PART_PRICE}, {rules::DIAMOND, rules::PART_DIAMONDS}, {rules::SCROLL, 1}};
  const std::int64_t kind = exchange.fields.amount("itemId");
  const auto isChosen = [&](const rules::Amount& price) {
    return exchange.fields.number(rules::balanceOf(price.good)) == 1;
  };
  const auto* price = std::ranges::find_if(prices, isChosen);
  if (kind >= kinds || std::ranges::count_if(prices, isChosen) != 1) refuseDamaged("itemId");
  exchange.player.pay(*price);
  exchange.player.earn(part + std::to_string(kind + 1), 1);
}

}  // namespace server
