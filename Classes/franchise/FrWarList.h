/*
 * Declares the page of past sales missions, which keeps no records of its own and reads the
 * manager's.
 */
#pragma once

#include "common/ListScreen.h"

// The club's past sales missions.
class FrWarList : public ListScreen {
 public:
  bool init();
  void show(engine::Node* over) override;
  void lookAgain() override;
  int cellCount(engine::ListView* list) override;
  void showAnswer() { fillList(); }

 private:
  engine::ListCell* makeRow(int index) override;
};
