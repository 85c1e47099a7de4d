#pragma once

#include "common/ListScreen.h"

class Request;

// The club's board. Officers write there. It goes on when the list is pulled beyond the end.
class FrNotes : public ListScreen {
 public:
  bool init();
  void show(engine::Node* over) override;
  void lookAgain() override;
  void closeClicked() override;
  int cellCount(engine::ListView* list) override;
  void scrolled(engine::ListView* list) override;

  // Another note stands there, or one reads otherwise.
  void askAnew() { getMailList(0); }
  void showAnswer();
  void redraw();
  void deleteMail(int mailId);

 private:
  float rowHeight() const override { return 200; }
  engine::ListCell* makeRow(int index) override;
  bool grows(int /*index*/) const override { return true; }
  void getMailList(int firstMailId);
  void onGetMailCompleted(const Request& answered);
  void mailWriteClicked();
  void onDeleteMailCompleted();

  int m_asked = 0;  // which page: 0 for the first
  int m_deleted = 0;
  bool m_isAsking = false;
  bool m_isWhole = false;
  bool m_keepsPlace = false;  // when the first page comes anew
};
