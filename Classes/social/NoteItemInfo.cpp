/*
 * Fills one row of a guest book and handles its tick and report buttons. The row shares its
 * NoteInfo with the book: a tap changes the tick in the note, where Note finds it when deleting,
 * and Note calls drawCheck after changing ticks itself. Which buttons show depends on whose book
 * it is and who wrote the note.
 */
#include "social/NoteItemInfo.h"

#include "Kelpmoor.h"
#include "common/Age.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "network/Request.h"
#include "social/FriendManager.h"
#include "social/Note.h"
#include "social/NoteManager.h"
#include "user/UserInfo.h"

bool NoteItemInfo::init(Note* book, NoteInfo* note) {
  m_note = note;
  // Kept, since the book's kind changes with its tab while a report needs the kind of this note.
  m_kind = book->noteKind();
  if (!read("ccb/note/noteItem.ccbi", note, VisitFrom::NOTES,
            engine::Bindings()
                .selector("checkClicked", this, &NoteItemInfo::checkClicked)
                .selector("reportClicked", this, &NoteItemInfo::reportClicked)))
    return false;
  label("labelMessage")->setText(note->message);
  growWith("labelMessage");
  tellAge(label("labelMinute"), note->moment);
  const bool isOthers = note->userId != player().userId;
  // Must follow read, which shows this button for anyone but the player; here it is also hidden in
  // a friend's book.
  node("layerVisit")->setVisible(book->isOwn() && isOthers);
  const bool isOfClub = note->type == NoteInfo::OF_CLUB;  // its officers see to those
  node("layerReport")->setVisible(book->isOwn() && isOthers && m_kind != NoteManager::LIKE && !isOfClub);
  node("layerCheck")->setVisible(book->mayDelete(*note));
  drawCheck();
  drawType();
  return true;
}

void NoteItemInfo::drawType() const {
  constexpr engine::Color blue{128, 192, 255}, yellow{255, 255, 32};
  // Plain notes keep the layout's colours.
  if (m_note->type != NoteInfo::OF_CLUB && m_note->type != NoteInfo::NOTICE) return;
  highlight(m_note->type == NoteInfo::OF_CLUB ? blue : yellow,
            {"labelNickname", "labelMessage", "labelMinute"});
}

void NoteItemInfo::drawCheck() const {
  node("sprCheck")->setVisible(m_note->check);
}

void NoteItemInfo::checkClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!isTapped(sender, event)) return;
  m_note->check = !m_note->check;
  drawCheck();
}

void NoteItemInfo::reportClicked(engine::Object* sender, engine::ButtonEvent event) {
  // Nothing is sent until the player confirms.
  if (isTapped(sender, event))
    askPlayer(tr("작성된 글을 신고합니다.", "Report the note."), this, &NoteItemInfo::report, POPUP_CONFIRM);
}

void NoteItemInfo::report() {
  askServer(m_kelpmoor->friendManager->noteReport(m_kind, static_cast<int>(m_note->noteId)), this,
            &NoteItemInfo::onReportCompleted, Wait::ASKING);
}

void NoteItemInfo::onReportCompleted() {
  tell(tr("성공입니다.", "Success"));
}
