#pragma once

#include "Classes/rules/Goods.h"

// The steps of the two tutorials. Who has done the last one is given a reward, once.
namespace rules {

inline constexpr int TUTORIAL_DONE = -1;

enum TutorialStep {
  COOK_FIRST_DISH,
  FILL_TABLE,
  COOK_SECOND_DISH,
  FILL_STORAGE,
  SERVE_FROM_STORAGE,
  ADD_SIDE_DISH,
  HIRE_CHEF,
  BUY_DECORATION,
  DRAW_LOT,
  SEE_GRADES,
  ASK_FOR_FRIENDSHIP
};
inline constexpr int LAST_TUTORIAL_STEP = ASK_FOR_FRIENDSHIP + 1;
inline constexpr Amount TUTORIAL_REWARD[] = {{VIRORU, 20}, {GOLD, 50'000}, {EXP, 50}};

enum CafeTutorialStep { BUY_INGREDIENTS, SEE_PANTRY, BAKE };
inline constexpr int LAST_CAFE_TUTORIAL_STEP = BAKE + 1;
inline constexpr Amount CAFE_TUTORIAL_REWARD[] = {{DIAMOND, 20}, {GOLD, 500'000}, {EXP, 500}};

// Steps whose first dish needn't cook: it is ready at once.
constexpr bool isDishReadyAtOnce(std::int64_t step) {
  return step == FILL_TABLE || step == FILL_STORAGE;
}

}  // namespace rules
