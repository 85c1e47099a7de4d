/*
 * Shows one note of the club's board with its writer, age and text, and offers the buttons that
 * the player's role allows. Changing opens the editor with the same record, while deleting asks
 * the player first and then leaves the work to the board.
 */
#include "franchise/FrMailItem.h"

#include "Kelpmoor.h"
#include "common/Age.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "franchise/FrInfo.h"
#include "franchise/FrMail.h"
#include "franchise/FrNotes.h"
#include "franchise/FrUserInfo.h"
#include "user/UserManager.h"

bool FrMailItem::init(FrNotes* board, FrMailInfo* note) {
  m_board = board;
  m_note = note;
  if (!read("ccb/franchise/frMailItem.ccbi",
            engine::Bindings()
                .selector("modifyClicked", this, &FrMailItem::modifyClicked)
                .selector("deleteClicked", this, &FrMailItem::deleteClicked)))
    return false;
  label("labelNickname")->setText(note->nickname + " (" + clubRoleName(note->role) + ")");
  tellAge(label("labelMinute"), note->moment, &QtUtil::getMinutesAgo2);
  label("labelMessage")->setText(QtUtil::trim(note->message));
  growWith("labelMessage");
  const FrInfo& club = *m_kelpmoor->userManager->frInfo;
  // A CO_CEO gets both buttons on their own notes and none on others. The CEO can delete every
  // note but change only their own, and a writer who is a plain member again gets neither button.
  node("layerModify")->setVisible(club.isOfficer() && isOwn());
  node("layerDelete")->setVisible((club.isOfficer() && isOwn()) || club.role == CEO);
  return true;
}

bool FrMailItem::isOwn() const {
  return m_note->userId == player().userId;
}

void FrMailItem::modifyClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (m_tap.hear(sender, event) && m_board) openPopup<FrMail>(m_board.get(), m_note.get());
}

void FrMailItem::deleteClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!m_tap.hear(sender, event)) return;
  askPlayer(isOwn() ? tr("공지사항을 삭제하시겠어요?", "Do you want to delete the note?")
                    : tr("{}님이 작성하신 공지사항을 삭제하시겠어요?",
                         "Do you want to delete the note {} wrote?", m_note->nickname),
            this, &FrMailItem::deleteNote);
}

void FrMailItem::deleteNote() {
  // The board is held weakly, as it may be gone by the time the player answers the question; then
  // nothing is sent.
  if (m_board) m_board->deleteMail(m_note->mailId);
}
