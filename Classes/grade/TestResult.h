#pragma once

#include "grade/GradeTest.h"
#include "grade/ScorePopup.h"

class Request;

// What a grade test has brought, and what that is worth. The server keeps it; a lost connection costs
// nothing, since the result is sent again.
class TestResult : public ScorePopup {
 public:
  bool init(GradeTest* test);
  void closeClicked() override;

 private:
  void drawDescription() const;
  void report();
  void reportAnswered(const Request& answered);
  void sendResult();
  void testResultCompleted(const Request& answered);
  void leaveGame();
  void keepScore() const;
  void end();

  engine::Ref<GradeTest> m_test;
  bool m_isKept = false;      // by the server
  bool m_asksReview = false;  // a player who does so well may like the game
};
