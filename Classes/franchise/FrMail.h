#pragma once

#include <string>

#include "common/TextArea.h"

class FrNotes;
struct FrMailInfo;

// An officer writes a note for the club's board, or changes one.
class FrMail : public Popup {
 public:
  bool init(FrNotes* board, FrMailInfo* note);  // none for a new one

 private:
  void confirmClicked();
  void onSendMailCompleted();

  engine::Weak<FrNotes> m_board;
  engine::Ref<FrMailInfo> m_note;
  engine::Weak<TextArea> m_text;
  std::string m_sent;
};
