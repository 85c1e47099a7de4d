#pragma once

#include "shop/Mode.h"

// A grade test while it runs, with what it counts.
class GradeTest : public Mode {
 public:
  bool init() { return true; }
  bool handleTouchEvent(const engine::Touch&, Phase) override { return false; }
  void cancel() override {}

  int frameCnt = 0;  // since it began
  int maxPrice = 0;  // the highest single sale and tip
  int maxTip = 0;
  int sellCnt = 0;
  int tipCnt = 0;
};
