#pragma once

#include "common/ListScreen.h"

class FrNotes;
struct FrMailInfo;

// A note on the club's board. Its writer can change it while they are an officer, and the CEO can delete any.
class FrMailItem : public ListRow {
 public:
  bool init(FrNotes* board, FrMailInfo* note);

 private:
  void modifyClicked(engine::Object* sender, engine::ButtonEvent event);
  void deleteClicked(engine::Object* sender, engine::ButtonEvent event);
  void deleteNote();
  bool isOwn() const;

  engine::Weak<FrNotes> m_board;
  engine::Ref<FrMailInfo> m_note;
};
