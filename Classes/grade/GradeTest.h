#pragma once

#include "common/AlertAnswer.h"
#include "common/LayoutNodes.h"
#include "engine/base/Callback.h"
#include "shop/Mode.h"

// A grade test: how much the restaurant sells in three minutes. Its guests begin anew, and nothing else can
// be done meanwhile. The figures are reported at the end (grade/TestResult.h); a test that the player breaks
// off counts for nothing.
//
// Who has to know whether one runs asks the restaurant: `restaurant->isInGradeTest()`.
class GradeTest : public Mode, private LayoutNodes {
 public:
  // On the floor that is shown, when the server has agreed.
  static void start();
  bool init() { return true; }

  // Its figures.
  int floor = 0;
  int score = 0;     // all sales and tips
  int frameCnt = 0;  // since it began
  int maxPrice = 0;  // the highest single sale and tip
  int maxTip = 0;
  int sellCnt = 0;
  int tipCnt = 0;
  // A guest has paid, and a tip has been collected.
  void addScore(int gold);
  void addTip(int gold);

  // The player watches.
  bool handleTouchEvent(const engine::Touch&, Phase) override { return false; }
  void cancel() override;
  void process() override;
  bool showsCounters() const override { return true; }
  bool isGradeTest() const override { return true; }
  // Takes the display off, which stays to the end of the result.
  void close() const;

 private:
  void begin();
  void end();
  void giveUp();
  void drawScores() const;
  void putTreasuresAway();

  engine::Weak<engine::Node> m_display;
  engine::Weak<AlertAnswer> m_question;  // whether to break it off
  int m_treasures = 0;                   // that come back to the floor
};
