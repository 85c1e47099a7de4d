#pragma once

#include "grade/ScorePopup.h"

class Request;

// The grade of the floor that is shown: what it has sold at best, what the next grade asks for, and the
// button that starts a test.
class Grade : public ScorePopup {
 public:
  bool init();
  HandPlace taught() override;

 private:
  void startClicked();
  void startTest();
  void testStartCompleted(const Request& answered);
  void infoClicked();

  int m_floor = 0;
};

// As the grade button does; nothing while the restaurant is busy.
void openGrade();
