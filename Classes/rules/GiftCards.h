#pragma once

#include <algorithm>
#include <array>

namespace rules {

// The packs of gift cards, as the phone's store calls them, by their number in the data file.
inline constexpr std::array GIFT_CARD_PRODUCTS{"giftcard_1", "giftcard_5", "giftcard_10", "giftcard_50",
                                               "giftcard_100"};

// Who has bought many of them gets more of the next ones: 10 % for each level.
inline constexpr int VIP_LEVEL_EXP = 100;  // cards that were paid for
inline constexpr int MAX_VIP_LEVEL = 10;

constexpr int vipLevelOf(int exp) {
  return std::min(exp / VIP_LEVEL_EXP, MAX_VIP_LEVEL);
}

constexpr int vipBonus(int cards, int level) {
  return cards * level / 10;
}

}  // namespace rules
