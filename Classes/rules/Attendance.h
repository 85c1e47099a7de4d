#pragma once

#include <array>

#include "Classes/rules/Goods.h"

// The presents of 28 days on which the player comes. Then the first day follows again.
namespace rules {

// clang-format off
inline constexpr std::array<Amount, 28> ATTENDANCE{{
    {GOLD,  50'000}, {GIFT_CARD,  5}, {VIRORU,  5}, {EXP, 100}, {SOCIAL_EXP, 100}, {LOTTERY_TICKET, 1}, {DIAMOND, 1},
    {GOLD, 100'000}, {GIFT_CARD, 10}, {VIRORU, 10}, {EXP, 200}, {SOCIAL_EXP, 200}, {LOTTERY_TICKET, 2}, {DIAMOND, 2},
    {GOLD, 200'000}, {GIFT_CARD, 15}, {VIRORU, 20}, {EXP, 400}, {SOCIAL_EXP, 400}, {LOTTERY_TICKET, 3}, {DIAMOND, 3},
    {GOLD, 400'000}, {GIFT_CARD, 20}, {VIRORU, 40}, {EXP, 800}, {SOCIAL_EXP, 800}, {LOTTERY_TICKET, 4}, {DIAMOND, 4},
}};
// clang-format on

}  // namespace rules
