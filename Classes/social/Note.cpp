/*
 * Shows a guest book in three tabs, loads its notes in batches and lets the player write, tick and
 * delete them. Each tab has a Page with its notes and scroll place; the chosen tab picks the Page
 * and the row of ROWS, and with it the kind that goes to the server. getNoteList asks for older
 * notes or, while m_comesAnew is set, for the latest, and showAnswer adds NoteManager's answer to
 * the Page and redraws. init must come before show, since the owner decides what can be seen and
 * deleted.
 */
#include "social/Note.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "common/Age.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "engine/input/EditBox.h"
#include "network/Request.h"
#include "rules/Friends.h"
#include "shop/Feature.h"
#include "shop/StatusBar.h"
#include "social/NoteItemInfo.h"
#include "social/NoteManager.h"
#include "user/UserInfo.h"

namespace {

using NewCounts = decltype(UserInfo::newCnt);

// The pointers to members let the same code serve each tab: they pick the player's last seen
// number and the counter of new notes.
struct TabRow {
  NoteManager::Kind kind;
  double UserInfo::*lastSeen;
  int NewCounts::*newOnes;
  const char* badge;
};

// In the order of the buttons given to m_tabs, since the chosen tab is the index here and in
// m_pages. That index isn't the kind: tab 1 is PRIVATE, whose number is 2.
constexpr TabRow ROWS[] = {
    {NoteManager::PUBLIC, &UserInfo::lastPublicNoteId, &NewCounts::publicNote, "sprPublicCnt"},
    {NoteManager::PRIVATE, &UserInfo::lastPrivateNoteId, &NewCounts::privateNote, "sprPrivateCnt"},
    {NoteManager::LIKE, &UserInfo::lastLikeId, &NewCounts::like, "sprLikeCnt"},
};

NoteManager& server() {
  return *m_kelpmoor->noteManager;
}

}  // namespace

const Feature& noteFeature() {
  static constexpr MenuButton buttons[] = {{"socialMessageClicked", [] { openPopup<Note>(&player()); }}};
  static constexpr Feature feature{.buttons = buttons};
  return feature;
}

bool Note::init(UserInfo* owner) {
  m_owner = owner;
  if (!read("ccb/note/note.ccbi", engine::Bindings()
                                      .selector("writeClicked", this, &Note::writeClicked)
                                      .selector("checkClicked", this, &Note::checkClicked)
                                      .selector("deleteClicked", this, &Note::deleteClicked)))
    return false;
  m_tabs = engine::make<Tabs>(std::vector{button("btnPublic"), button("btnPrivate"), button("btnLike")},
                              engine::Callback<int>(this, &Note::categoryClicked));
  button("btnLike")->setVisible(isOwn());
  if (!isOwn())
    label("labelTitle")->setText(tr("친구에게 글을 남겨 보세요.", "Write a note to your friend."));
  return true;
}

void Note::show(engine::Node* over) {
  ListScreen::show(over);
  m_tabs->choose(0);
  drawCnt();
  getNoteList();
}

void Note::closeClicked() {
  // Counters may have gone to 0 while the book was open.
  if (StatusBar* bar = statusBar()) bar->drawCnt();
  close();
}

bool Note::isOwn() const {
  return m_owner->userId == player().userId;
}

int Note::noteKind() const {
  return ROWS[m_tabs->chosen()].kind;
}

void Note::drawCnt() const {
  for (const TabRow& row : ROWS) drawCount(row.badge, isOwn() ? player().newCnt.*row.newOnes : 0);
}

void Note::categoryClicked(int tab) {
  // Place and ticks belong to the tab being left, so both are handled before choose makes page()
  // mean the new one. Notes ticked one by one stay ticked; just a tick on all is taken back.
  page().place = place();
  if (m_selectsAll) tickAll(false);
  m_tabs->choose(tab);
  node("layerWrite")->setVisible(noteKind() != NoteManager::LIKE);
  InitList(page().place);
  if (!page().isListed) getNoteList();
}

// --- The list ---

int Note::cellCount(engine::ListView* /*list*/) {
  return static_cast<int>(page().notes.size());
}

engine::ListCell* Note::makeRow(int index) {
  return engine::create<NoteItemInfo>(this, page().notes.at(index));
}

void Note::InitList(float place) {
  const auto& notes = page().notes;
  fillList();
  goTo(place);
  // A page still waiting for its first answer is empty too, but mustn't claim that there is
  // nothing.
  label("labelNoList")->setVisible(page().isListed && notes.empty());
  label("labelNoList")
      ->setText(noteKind() == NoteManager::LIKE ? tr("좋아요가 없습니다.", "There is no Like.")
                                                : tr("작성된 글이 없습니다.", "There is no message."));
  checkDelete();
}

void Note::checkDelete() {
  node("layerDelete")->setVisible(std::ranges::any_of(page().notes, [this](const auto& note) {
    return mayDelete(*note);
  }));
}

void Note::scrolled(engine::ListView* list) {
  ListScreen::scrolled(list);
  // Pulled beyond the end and let go.
  const bool isPulled = !list->isDragged() && list->offset().y > list->maxOffset().y;
  if (isPulled && !m_isAsking && !page().isWhole) getNoteList();
  // What has come while the player read older ones.
  const bool hasNew = isOwn() && page().isListed && player().newCnt.*ROWS[m_tabs->chosen()].newOnes > 0;
  // Less than a row from the top, no finger on the list and nothing ticked: otherwise the list
  // would change under the player's hand.
  if (hasNew && !list->isDragged() && place() < rowHeight() && !hasTicked()) lookAgain();
}

void Note::getNoteList() {
  m_isAsking = true;
  const auto& notes = page().notes;
  // 0 asks for the latest notes. Otherwise the last note held is the border: with 50, 49 and 48 on
  // the page, 48 is sent.
  const auto last = notes.empty() || m_comesAnew ? 0 : static_cast<std::int64_t>(notes.back()->noteId);
  askServer(server().getNoteList(m_owner->userId, 0, last, noteKind()), this, &Note::onGetNoteListCompleted,
            Wait::ASKING);
}

void Note::lookAgain() {
  if (m_isAsking) return;
  forgetOtherTabs();
  // The old notes stay in sight until showAnswer clears them.
  m_comesAnew = true;
  getNoteList();
}

// They are asked for when they are looked at.
void Note::forgetOtherTabs() {
  for (Page& other : m_pages)
    if (&other != &page()) other = {};
}

// Whoever reads older notes, or has ticked some, goes on with them.
void Note::offersChanged() {
  const auto hasNew = [](const TabRow& row) { return player().newCnt.*row.newOnes > 0; };
  if (!isOwn() || std::ranges::none_of(ROWS, hasNew)) return;
  drawCnt();
  // The shown page is left alone in the second case; scrolled fetches its new notes once the
  // player is back at the top.
  place() < rowHeight() && !hasTicked() ? lookAgain() : forgetOtherTabs();
}

void Note::onGetNoteListCompleted(const Request& answered) {
  // Comes before the check for failure, or a refused request would keep scrolled and lookAgain
  // from asking again.
  m_isAsking = false;
  if (!answered.isGranted()) return answered.tellFailure();
  showAnswer();
}

void Note::showAnswer() {
  const auto& told = server().noteList;
  // Measured before the notes are cleared, so that a renewed list opens where the player was.
  const float before = page().notes.empty() ? 0 : place();
  if (std::exchange(m_comesAnew, false)) page().notes.clear();
  // Holds for a first batch, whose front is the newest note. Batches of older notes leave the mark
  // alone.
  if (page().notes.empty() && !told.empty()) seen(told.front()->noteId);
  page().notes.insert(page().notes.end(), told.begin(), told.end());
  page().isListed = true;
  // A batch that isn't full is the last. If the notes end exactly with a full one, one more
  // request finds that out.
  page().isWhole = std::ssize(told) < rules::NOTES_ON_A_PAGE;
  if (isOwn()) player().newCnt.*ROWS[m_tabs->chosen()].newOnes = 0;
  InitList(before);
  drawCnt();
}

// What stands in a friend's book says nothing of the player's own.
void Note::seen(double noteId) const {
  double& last = player().*ROWS[m_tabs->chosen()].lastSeen;
  // The mark never goes back: with 40 stored, note 38 leaves it at 40.
  if (isOwn()) last = std::max(last, noteId);
}

// --- Writing ---

void Note::writeClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // Kept because the answer to writing brings just the note's number; onWriteNoteCompleted puts
  // the rest together from this text and the player's own data.
  m_written = QtUtil::trim(find<engine::EditBox>("editNote")->text());
  if (m_written.empty()) return tell(tr("내용을 입력하세요.", "Please write a message"));
  askServer(server().writeNote(m_owner->userId, m_owner->nickName, m_written, noteKind()), this,
            &Note::onWriteNoteCompleted);
}

void Note::onWriteNoteCompleted() {
  find<engine::EditBox>("editNote")->setText("");
  const engine::Ref<NoteInfo> note = engine::make<NoteInfo>();
  const UserInfo& writer = player();
  note->userId = writer.userId;
  note->level = writer.level;
  note->nickName = writer.nickName;
  note->photo = writer.photo;
  note->profile = writer.profile;
  // With no photo and a negative iconBg, background 0 and icon 0 stand in.
  const bool hasPicture = writer.photo || writer.iconBg >= 0;
  note->iconBg = hasPicture ? writer.iconBg : 0;
  note->icon = hasPicture ? writer.icon : 0;
  note->message = m_written;
  note->moment = momentBefore(0);
  note->noteId = server().writtenNoteId;
  seen(note->noteId);
  // At the front, since getNoteList takes the last note for the oldest.
  page().notes.insert(page().notes.begin(), note);
  InitList(0);
}

// --- Deleting ---

bool Note::mayDelete(const NoteInfo& note) const {
  return isOwn() || note.userId == player().userId;
}

void Note::checkClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  tickAll(!m_selectsAll);
}

void Note::tickAll(bool on) {
  m_selectsAll = on;
  node("sprCheckAll")->setVisible(on);
  // Ticking skips what the player may not delete; unticking clears every note on the page.
  for (const auto& note : page().notes) note->check = on && mayDelete(*note);
  for (const NoteItemInfo* row : rows<NoteItemInfo>()) row->drawCheck();
}

bool Note::hasTicked() {
  return std::ranges::any_of(page().notes, [](const auto& note) { return note->check; });
}

void Note::deleteClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (!hasTicked())
    return tell(tr("먼저 삭제하려는 항목을 선택하세요.", "Please check the messages you want to delete."));
  askPlayer(tr("선택된 항목을 삭제하시겠어요?", "Do you want to delete the checked messages?"), this,
            &Note::deleteTicked);
}

// The first of them; the others follow.
void Note::deleteTicked() {
  std::string ids;
  // && stops at unticked notes, so left counts ticked ones only. Ticked notes 31 and 28 give
  // "31,28,".
  for (int left = rules::NOTES_AT_ONCE; const auto& note : page().notes)
    if (note->check && left-- > 0) ids += std::to_string(static_cast<std::int64_t>(note->noteId)) + ",";
  askServer(server().deleteNote(ids, noteKind()), this, &Note::onDeleteNoteCompleted);
}

void Note::onDeleteNoteCompleted() {
  const float before = place();
  int left = rules::NOTES_AT_ONCE;
  // Goes by the same order and limit as deleteTicked, so that the notes named in the request are
  // the ones removed.
  std::erase_if(page().notes, [&left](const auto& note) { return note->check && left-- > 0; });
  InitList(before);
  // Ticks that remain are beyond the limit and go with the next request.
  if (hasTicked()) return deleteTicked();
  tickAll(false);
  // There may be older ones.
  if (page().notes.empty()) getNoteList();
}
