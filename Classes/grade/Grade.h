#pragma once

#include "common/IShowsOffers.h"
#include "grade/ScorePopup.h"

// The grade of the floor that is shown: what it has sold at best, what the next grade asks for, and the
// button that starts a test.
class Grade : public ScorePopup, public IShowsOffers {
 public:
  bool init();
  HandPlace taught() override;
  // A week has ended, and with it its best test.
  void offersChanged() override { drawInfo(); }

 private:
  void drawInfo() const;
  void startClicked();
  void startTest();
  void testStartCompleted();
  void infoClicked();

  int m_floor = 0;
};

// As the grade button does; nothing while the restaurant is busy.
void openGrade();
