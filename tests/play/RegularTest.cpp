/*
 * Lets a random regular come on day 3, 30, 60 or 120 and, when ACTIONS is set, lists buttons used
 * more than three times without effect.
 */
#include <iostream>

#include "tests/play/random/RandomRegular.h"

namespace {

using RegularTest = RandomRegular;

TEST_P(RegularTest, FindsEverythingAsItWas) {
  comeOnDay(setting("DAY", GetParam()));
  comeForAWhile(setting("ACTIONS", 60));
  if (!std::getenv("ACTIONS")) return;
  for (const auto& [button, uses] : m_effects)
    if (uses.first > 3 && uses.second == 0) std::cout << "no effect: " << button << "\n";
}

INSTANTIATE_TEST_SUITE_P(Days, RegularTest, testing::Values(3, 30, 60, 120));

}  // namespace
