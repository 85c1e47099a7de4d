#pragma once

#include "Classes/rules/Goods.h"

// The steps of the two tutorials count from 0. Who has done the last one is given a reward, once.
namespace rules {

inline constexpr int TUTORIAL_DONE = -1;

inline constexpr int LAST_TUTORIAL_STEP = 11;
inline constexpr Amount TUTORIAL_REWARD[] = {{VIRORU, 20}, {GOLD, 50'000}, {EXP, 50}};

inline constexpr int LAST_CAFE_TUTORIAL_STEP = 3;
inline constexpr Amount CAFE_TUTORIAL_REWARD[] = {{DIAMOND, 20}, {GOLD, 500'000}, {EXP, 500}};

// Steps whose first dish needn't cook: it is ready at once.
constexpr bool isDishReadyAtOnce(std::int64_t step) {
  return step == 1 || step == 3;
}

}  // namespace rules
