#pragma once

#include "Classes/rules/Goods.h"

// The season's challenge.
namespace rules {

// With it the player gets two rewards for the same points.
inline constexpr Amount PREMIUM_PASS{GIFT_CARD, 10};

}  // namespace rules
