/*
 * Shows the club's notes page by page and lets them be written and deleted. The notes are kept in
 * FrManager's mailList, and this screen tracks which page was asked for, whether a request is
 * under way and whether the end is reached. The first page is asked for with id 0, further ones
 * with the id of the last note known.
 */
#include "franchise/FrNotes.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "franchise/FrHome.h"
#include "franchise/FrMail.h"
#include "franchise/FrMailItem.h"
#include "franchise/FrManager.h"
#include "network/Request.h"
#include "rules/Friends.h"
#include "user/UserManager.h"

namespace {

FrManager& server() {
  return *m_kelpmoor->frManager;
}

}  // namespace

bool FrNotes::init() {
  if (!read("ccb/franchise/frNotes.ccbi",
            engine::Bindings().selector("mailWriteClicked", this, &FrNotes::mailWriteClicked)))
    return false;
  node("layerMailWrite")->setVisible(m_kelpmoor->userManager->frInfo->isOfficer());
  return true;
}

void FrNotes::show(engine::Node* over) {
  ListScreen::show(over);
  askAnew();
}

void FrNotes::lookAgain() {
  // Makes showAnswer redraw the list where it stands instead of filling it from the start.
  m_keepsPlace = true;
  askAnew();
}

void FrNotes::closeClicked() {
  if (const auto* home = openedPopup<FrHome>()) home->drawPlus();
  close();
}

int FrNotes::cellCount(engine::ListView* /*list*/) {
  return static_cast<int>(server().mailList.size());
}

engine::ListCell* FrNotes::makeRow(int index) {
  return engine::create<FrMailItem>(this, server().mailList.at(index));
}

void FrNotes::redraw() {
  refreshList();
  label("labelNoMail")->setVisible(server().mailList.empty());
}

// --- Pages ---

void FrNotes::scrolled(engine::ListView* list) {
  ListScreen::scrolled(list);
  // The list counts as pulled once it is let go while still beyond its end. Without the m_isAsking
  // check, the frames until it springs back would ask for the same page repeatedly.
  const bool isPulled = !list->isDragged() && list->offset().y > list->maxOffset().y;
  if (isPulled && !m_isAsking && !m_isWhole && !server().mailList.empty())
    getMailList(server().mailList.back()->mailId);
}

void FrNotes::getMailList(int firstMailId) {
  m_isAsking = true;
  m_asked = firstMailId;
  askServer(server().getMailList(firstMailId), this, &FrNotes::onGetMailCompleted, Wait::ASKING);
}

void FrNotes::onGetMailCompleted(const Request& answered) {
  // Cleared on failure too, or no further page could be asked for.
  m_isAsking = false;
  answered.isGranted() ? showAnswer() : answered.tellFailure();
}

void FrNotes::showAnswer() {
  // A first page that isn't full is also the last. A later page ends the list only when it is
  // empty, so a short one costs one more request.
  m_isWhole = server().mailPageCnt < (m_asked == 0 ? rules::NOTES_ON_A_PAGE : 1);
  FrInfo& club = *m_kelpmoor->userManager->frInfo;
  club.mailCnt = 0;
  // The exchange stands first so that the flag is used up whichever page has come.
  if (std::exchange(m_keepsPlace, false) || m_asked != 0) return redraw();
  fillList();
  label("labelNoMail")->setVisible(server().mailList.empty());
}

// --- Writing and deleting ---

void FrNotes::mailWriteClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<FrMail>(this, nullptr);
}

void FrNotes::deleteMail(int mailId) {
  // The completion callback gets no id, so it is remembered here.
  m_deleted = mailId;
  askServer(server().deleteMail(mailId), this, &FrNotes::onDeleteMailCompleted);
}

void FrNotes::onDeleteMailCompleted() {
  // Taken out locally, which spares asking for the pages again.
  std::erase_if(server().mailList, [this](const auto& note) { return note->mailId == m_deleted; });
  redraw();
}
