#pragma once

#include <algorithm>
#include <cstdint>
#include <string>

#include "Classes/rules/Goods.h"
#include "Classes/rules/Prices.h"
#include "server/Fields.h"
#include "server/Player.h"
#include "server/Refusal.h"
#include "server/Row.h"
#include "server/requests/Upgrades.h"

namespace server {

// --- Parts that the levels of one thing take: nobody is given more of them

inline void earnParts(Exchange& exchange, rules::UpgradeCategory category, rules::Good part,
                      std::int64_t count) {
  if (count > 0 && count > missingParts(exchange, category, part))
    throw Refusal{NOT_POSSIBLE, {"부품 수집이 완료되었습니다.", "No more of these parts are needed."}};
  exchange.player.earn({part, static_cast<int>(count)});
}

// As many of each of the three kinds as the request asks for.
inline void buyParts(Exchange& exchange, rules::UpgradeCategory category, rules::Good first) {
  for (int kind = 0; kind < 3; ++kind) {
    const std::int64_t count = exchange.fields.amount("item" + std::to_string(kind + 1));
    exchange.player.pay("cash", count * rules::PART_PRICE);
    earnParts(exchange, category, first + kind, count);
  }
}

// The kind that the request names, from 0 on.
inline rules::Good partToBuy(const Exchange& exchange, rules::Good first) {
  const std::int64_t kind = exchange.fields.amount("itemId");
  if (kind >= rules::namesOf(first).kinds) refuseDamaged("itemId");
  return first + static_cast<int>(kind);
}

// One, for viroru or a magic scroll.
inline void buyNeededPart(Exchange& exchange, rules::UpgradeCategory category, rules::Good first) {
  const bool withScroll = exchange.fields.number("scroll") == 1;
  exchange.player.pay(withScroll ? rules::Amount{rules::SCROLL, 1}
                                 : rules::Amount{rules::VIRORU, rules::PART_PRICE});
  earnParts(exchange, category, partToBuy(exchange, first), 1);
}

// --- Parts of the second floor, which can always be bought

// As many of each kind as the request asks for, in the currency that it names.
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
