/*
 * Lets the player write a club note, or change the one that was passed in, and sends it to the
 * server. The text is kept in m_sent until the answer comes, and only then goes into the record
 * that the board shows.
 */
#include "franchise/FrMail.h"

#include "Kelpmoor.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "franchise/FrManager.h"
#include "franchise/FrNotes.h"
#include "network/Request.h"

bool FrMail::init(FrNotes* board, FrMailInfo* note) {
  m_board = board;
  m_note = note;
  if (!read("ccb/franchise/frMail.ccbi",
            engine::Bindings().selector("confirmClicked", this, &FrMail::confirmClicked)))
    return false;
  m_text = engine::create<TextArea>(this, node("layerText"), note ? note->message : "",
                                    tr("내용을 입력하세요.", "Write a note."));
  return true;
}

void FrMail::confirmClicked() {
  m_sent = m_text->text();
  if (m_sent.empty()) return tell(tr("내용을 입력하세요.", "Please write a note."));
  askServer(m_kelpmoor->frManager->sendMail(m_sent, m_note ? m_note->mailId : 0), this,
            &FrMail::onSendMailCompleted);
}

void FrMail::onSendMailCompleted() {
  close();
  if (!m_board) return;
  // A new note has no record here, so the board asks for its list again; a changed one only needs
  // its text replaced.
  if (!m_note) return m_board->askAnew();
  m_note->message = m_sent;
  m_board->redraw();
}
