#include "tests/play/random/WholeGame.h"

namespace {

using WholeGameTest = WholeGame;

TEST_P(WholeGameTest, AgreesWithTheServerOnEverything) {
  const double hours = std::getenv("HOURS") ? std::atof(std::getenv("HOURS")) : 0.3;
  const engine::LogLines log;
  begin(allRiches(now));
  planRefusals();
  startGame();
  playFile("second_layout.play");
  leave();
  hireForCafe();
  openAfter(0);
  for (double left = hours; left > 0 && !HasFailure(); --left) {
    playFor(std::min(left, 1.0));
    compare();
    if (left <= 1) break;
    // Who has spent everything tries little.
    leave();
    changeRecord(playersFile(), 1, money());
    openAfter(0);
    m_played.clear();
  }
  for (const std::string& line : engine::LogLines::lines()) EXPECT_FALSE(isComplaint(line)) << line;
  if (std::getenv("HOURS")) std::cout << "never granted in all that time:\n" << neverGranted();
}

INSTANTIATE_TEST_SUITE_P(Seeds, WholeGameTest, testing::Values(1));

}  // namespace
