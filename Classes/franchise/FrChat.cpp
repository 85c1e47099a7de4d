/*
 * Runs the chat panel from a frame counter. update() notices a change of club, language or player
 * name, and when m_wait reaches PERIOD it sends one question in the background. The answer passes
 * through goOnAfter(), which restarts the count, and then showAnswer(), which refills the list and
 * sets the news marks. m_isBusy keeps this polling and the role lookup after a tap from
 * overlapping. The lines belong to the manager, and forgetLines() drops them whenever they no
 * longer suit the club, the language or the name.
 */
#include "franchise/FrChat.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "common/Popup.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "engine/Host.h"
#include "engine/input/EditBox.h"
#include "franchise/FrChatItem.h"
#include "franchise/FrChatItemPopup.h"
#include "franchise/FrHome.h"
#include "franchise/FrManager.h"
#include "franchise/FrWar.h"
#include "franchise/OpenClub.h"
#include "franchiseShop/FranchiseShop.h"
#include "network/Request.h"
#include "rules/Results.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/StatusBar.h"
#include "tutorial/TutorialManager.h"
#include "user/UserManager.h"

namespace {

// A tab with exactly this many lines may still ask for older ones, so it can grow somewhat beyond.
constexpr int MOST_LINES = 500;

// The record exists without a club, too; frId is then below 1.
FrInfo& club() {
  return *m_kelpmoor->userManager->frInfo;
}

// A shop that isn't on the floor counts as not repaired, just like one at level 0.
bool isBuildingRepaired() {
  const auto* building = ownFloor()->thing<FranchiseShop>();
  return building && building->upgradeLevel >= 1;
}

}  // namespace

bool FrChat::init() {
  if (!QtLayer::init() || !readBelow(this, "ccb/franchise/frChat.ccbi",
                                     engine::Bindings()
                                         .selector("openClicked", this, &FrChat::openClicked)
                                         .selector("closeClicked", this, &FrChat::closeClicked)
                                         .selector("detailClicked", this, &FrChat::detailClicked)
                                         .selector("sendClicked", this, &FrChat::sendClicked)))
    return false;
  engine::layOut(root(), engine::host().visibleSize());
  m_isKorean = m_kelpmoor->isKorean();
  m_tabs = engine::make<Tabs>(std::vector{button("btnChat"), button("btnSystem")},
                              engine::Callback<int>(this, &FrChat::tabPressed));
  m_tabs->choose(FrChatManager::CHAT);
  setEventListener(true);
  startUpdate();
  return true;
}

void FrChat::screenResized() {
  setSize(engine::host().visibleSize());
  engine::layOut(root(), size());
  if (m_isFilled) drawScrollbar();
}

// --- Each frame ---

void FrChat::update(float /*seconds*/) {
  if (!ownRestaurant()) return;  // it is just opening or closing
  const StatusBar* bar = statusBar();
  const bool isHidden = ownRestaurant()->mode() || (bar && bar->uiMode() == StatusBar::UI_BARE);
  // Going through closeClicked() also closes the menu of a tapped line.
  if (isHidden && m_isOpen) closeClicked();
  node("layerOpen")->setVisible(!m_isOpen && !isHidden);
  if (m_shownClub != club().frId) clubChanged();
  if (m_isKorean != m_kelpmoor->isKorean()) languageChanged();
  if (const std::string& name = player().nickName; m_name != name) {
    m_name = name;
    forgetLines();  // the server signs earlier ones with it, too
  }
  // The exchange keeps the value of the frame before, so the redraw happens once, in the frame in
  // which the covering screen goes away.
  const bool wasCovered = std::exchange(m_isCovered, m_kelpmoor->isBackKeyObject());
  if (wasCovered && !m_isCovered) {
    drawInfo();
    drawPlus();
  }
  // Frames spent waiting for an answer aren't counted, because ++m_wait comes after m_isBusy. From
  // 0, the 100th count lets a question through. canAsk() comes last, so a question that is due but
  // not allowed stays due and goes out in the first frame that permits it.
  if (m_isBusy || ++m_wait < PERIOD || !canAsk()) return;
  if (club().frId >= 1) return getChatList();
  if (club().joinRequest != 1) return;
  m_isBusy = true;
  askServer(manager->checkJoin(), this, &FrChat::onCheckJoinCompleted, Wait::UNNOTICED);
}

// Whoever waits to be let in hears of it on any screen: "My franchise" is a button there.
bool FrChat::canAsk() const {
  const bool isCovered = club().frId >= 1 && m_kelpmoor->isBackKeyObject();
  return !ownRestaurant()->mode() && !isCovered && !m_kelpmoor->isSpinnerEnabled();
}

// The player has joined a club, left it, or was removed.
void FrChat::clubChanged() {
  // m_shownClub is -1 until the first call, which only draws the state found at the start.
  const bool isFirst = m_shownClub < 0;
  m_shownClub = club().frId;
  m_hasNews = {};
  forgetLines();
  drawInfo();
  drawPlus();
  // Membership settles the request. If it stayed at 1, update() could start asking checkJoin()
  // again after the player has left the club.
  if (!isFirst && club().frId >= 1) club().joinRequest = 0;
}

// The server tells names and lines in the language of the question.
void FrChat::languageChanged() {
  m_isKorean = m_kelpmoor->isKorean();
  engine::layOut(root());
  forgetLines();
  drawInfo();
  // The club's name needs a question of its own; the lines come back with the polling that
  // forgetLines() has made due.
  if (club().frId >= 1)
    askServer(m_kelpmoor->frManager->getFrInfo(club().frId), this, &FrChat::onClubNamed, Wait::UNNOTICED);
}

void FrChat::onClubNamed() {
  const FrInfo* told = m_kelpmoor->frManager->frInfo;
  if (!told || told->frId != club().frId) return;  // the player has left it meanwhile
  told->copy(&club());
  drawInfo();
}

// The manager is reset before fillList(), which builds its rows from the manager's lists. The
// saved places and a pending pull belong to the old lines and go with them. With m_wait at PERIOD
// the next question is due in the next frame, unless one is still unanswered.
void FrChat::forgetLines() {
  manager->Init();
  m_places = {};
  m_asksForOlder = false;
  if (m_isFilled) fillList();
  m_wait = PERIOD;
}

// Outside a club the hint names the next obstacle: first the repair, then the membership.
void FrChat::drawInfo() const {
  const bool isIn = club().frId >= 1;
  label("labelDetail")->setText(isIn ? tr("상세", "Detail") : tr("가입", "Join"));
  label("labelNeed")
      ->setText(isBuildingRepaired() ? tr("채팅을 하려면\n프랜차이즈에 가입해야 합니다!",
                                          "You need to join a franchise\nto chat with others!")
                                     : tr("프랜차이즈에 가입하려면\n프랜차이즈 상점을 수리해야 합니다!",
                                          "You need to repair the franchise shop\nto join a franchise!"));
  node("labelNeed")->setVisible(!isIn);
  node("layerIcon")->setVisible(isIn);
  label("labelName")->setText(isIn ? club().name : "");
  club().drawIcon(sprite("sprIconBg"), sprite("sprIcon"));
}

// The first mark sums up the other three. Nothing here is remembered, so whoever changes m_hasNews
// has to call this afterwards.
void FrChat::drawPlus() const {
  const bool forOfficers = manager->requestCnt + club().mailCnt > 0;
  node("sprPlus")->setVisible(m_hasNews[0] || m_hasNews[1] || forOfficers);
  node("sprPlus2")->setVisible(m_hasNews[FrChatManager::CHAT]);
  node("sprPlus3")->setVisible(m_hasNews[FrChatManager::SYSTEM]);
  node("sprPlus4")->setVisible(forOfficers);
}

// --- Lines ---

const FrChatManager::Lines& FrChat::lines() const {
  return m_tabs->chosen() == FrChatManager::SYSTEM ? manager->systemList : manager->chatList;
}

int FrChat::cellCount(engine::ListView* /*list*/) {
  return static_cast<int>(lines().size());
}

// The index counts in the chosen tab's current list. After that list has changed, the view must be
// refilled or refreshed, or at() may throw for a row beyond the end.
engine::ListCell* FrChat::makeRow(int index) {
  return engine::create<FrChatItem>(this, lines().at(index));
}

// The newest line stands first, so it is at least partly in view while the list is scrolled by
// less than one row: 123 counts, 124 doesn't.
bool FrChat::showsNewest() const {
  return m_isOpen && place() < rowHeight();
}

void FrChat::scrolled(engine::ListView* list) {
  LongList::scrolled(list);
  // Lines that come by themselves leave the menu where it is: the player may be answering its question.
  auto* menu = openedPopup<FrChatItemPopup>();
  if (menu && list->isDragged()) menu->closeClicked();
  bool& hasNews = m_hasNews.at(m_tabs->chosen());
  if (hasNews && showsNewest()) {
    hasNews = false;
    drawPlus();
  }
  // A pull counts once the finger has let go and the list still stands beyond its end.
  const bool isPulled =
      !list->isDragged() && list->offset().y > list->maxOffset().y && list->maxOffset().y >= 0;
  const bool hasOlder = !lines().empty() && lines().back()->chatId > club().firstChatId &&
                        !manager->firstLines.contains(lines().back()->chatId) &&
                        std::ssize(lines()) <= MOST_LINES;
  // This only notes the wish, and update() sends the question. A pull during a running question is
  // ignored, since that question's answer would clear the flag.
  if (isPulled && hasOlder && !m_isBusy) {
    m_asksForOlder = true;
    m_wait = PERIOD;
  }
}

void FrChat::getChatList() {
  m_isBusy = true;
  const auto tab = static_cast<FrChatManager::Tab>(m_tabs->chosen());
  askServer(m_asksForOlder ? manager->getChatMessage(lines().back()->chatId, false, m_isRead, tab)
                           : manager->getChatMessage(manager->newestId(), true, m_isRead, tab),
            this, &FrChat::onGetChatListCompleted, Wait::UNNOTICED);
}

// A refusal isn't worth a word, and the next question follows. Unless the session has ended: then there is
// none.
void FrChat::goOnAfter(const Request& answered) {
  m_wait = 0;
  // Staying busy is what ends the polling: update() then returns before it counts.
  m_isBusy = rules::endsTheGame(answered.result());
  if (m_isBusy) answered.tellFailure();
}

void FrChat::onGetChatListCompleted(const Request& answered) {
  goOnAfter(answered);
  // The news may have been that the player is out.
  if (answered.isGranted() && club().frId == m_shownClub) showAnswer();
  // Cleared only now, because showAnswer() needs it to tell older lines from new ones. It is
  // cleared after a failure as well, so the pull isn't repeated by itself.
  m_asksForOlder = false;
  m_isRead = m_isOpen;
}

void FrChat::showAnswer() {
  // Taken before lastChatId moves on. If 70 was the last one read, a first line with 73 is news
  // and one with 70 isn't.
  const std::int64_t read = club().lastChatId;
  const auto hasNews = [read](const FrChatManager::Lines& list) {
    return !list.empty() && list.front()->chatId > read;
  };
  // A mark that is set stays set. While the panel is open, lastChatId may pass lines on the tab
  // that isn't shown, and the next comparison would no longer find them new.
  m_hasNews[FrChatManager::CHAT] |= hasNews(manager->chatList);
  m_hasNews[FrChatManager::SYSTEM] |= hasNews(manager->systemList);
  if (m_isOpen) club().lastChatId = std::max(read, manager->newestId());

  const bool isAtTop = !m_isFilled || place() < rowHeight();
  const int added = m_tabs->chosen() == FrChatManager::SYSTEM ? manager->newSystemCnt : manager->newChatCnt;
  // The first answer fills the list even if it brings nothing, since openClicked() and
  // tabPressed() leave the list alone until m_isFilled is set.
  if (added > 0 || !m_isFilled) {
    // Whoever reads further down goes on reading there.
    const float before = m_isFilled ? place() : 0;
    fillList();
    m_isFilled = true;
    // New lines push the old ones down by a row each: a reader at 300 who gets two goes to 300 + 2
    // * 124 = 548. Older lines join at the far end and move nothing.
    if (!isAtTop) goTo(before + (m_asksForOlder ? 0 : static_cast<float>(added) * rowHeight()));
  }
  if (isAtTop && m_isOpen) m_hasNews.at(m_tabs->chosen()) = false;
  drawPlus();
}

// Nothing is taken from the answer here. If the club's frId has changed, update() notices.
void FrChat::onCheckJoinCompleted(const Request& answered) {
  goOnAfter(answered);
}

// --- The panel ---

bool FrChat::wouldClaim(engine::Vec2 screen) const {
  return m_isOpen && node("layerPanel")->covers(screen);
}

void FrChat::slide(bool open) {
  m_isOpen = open;
  // Closing must not erase that the panel was open since the last answer, hence the |=.
  m_isRead |= open;
  engine::timelines(root())->play(open ? "open" : "close");
}

void FrChat::openClicked() {
  if (m_kelpmoor->tutorialManager->checkTutorial()) return;
  if (StatusBar* bar = statusBar()) bar->closeMenus();
  m_kelpmoor->qtUtil->playEffect("pop_out");
  drawInfo();
  slide(true);
  if (!m_isFilled) return;
  // The mark goes out only if the newest line is in view; further down it waits for scrolled().
  // The read position below moves on in either case.
  if (place() < rowHeight()) m_hasNews.at(m_tabs->chosen()) = false;
  club().lastChatId = std::max(club().lastChatId, manager->newestId());
  drawPlus();
}

void FrChat::closeClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (auto* menu = openedPopup<FrChatItemPopup>()) menu->closeClicked();
  slide(false);
}

void FrChat::tabPressed(int tab) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // Saved before choose(), while the place and the chosen tab still belong together.
  if (m_isFilled) m_places.at(m_tabs->chosen()) = place();
  m_tabs->choose(tab);
  if (!m_isFilled) return;
  fillList();
  goTo(m_places.at(tab));
}

void FrChat::detailClicked() {
  if (!isBuildingRepaired())
    return tell(tr("프랜차이즈에 가입하려면\n프랜차이즈 상점을 수리해야 합니다!",
                   "You need to repair the franchise shop\nto join a franchise!"));
  closeClicked();
  openClub();
}

void FrChat::sendClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (club().frId < 1)
    return tell(tr("채팅을 하려면\n프랜차이즈에 가입해야 합니다!",
                   "You need to join a franchise\nto chat with others!"));
  auto* edit = find<engine::EditBox>("editMessage");
  const std::string message = QtUtil::trim(edit->text());
  // Nothing but blanks was typed, so the field is emptied and the server isn't asked.
  if (message.empty()) return edit->setText("");
  askServer(manager->sendChatMessage(message), this, &FrChat::onSendCompleted, Wait::ASKING);
}

// The chat's next lines have it; or they tell why there is no club to speak in any more.
void FrChat::onSendCompleted(const Request& answered) {
  askNow();
  if (!answered.isGranted()) return answered.tellFailure();
  find<engine::EditBox>("editMessage")->setText("");
}

// --- A tap on a line ---

void FrChat::chatItemClicked(FrChatInfo* line, float y) {
  if (!m_isOpen) return;
  switch (line->type) {
    case CHAT_MISSION_STARTED:
    case CHAT_MISSION_RESULT:
    case CHAT_MEMBER_SCORE:
    case CHAT_MISSION_ENDS_SOON:
    case CHAT_MISSION_ENDED:
      closeClicked();
      FrHome::withMissions();
      return;
    case CHAT_NOTE:
      closeClicked();
      FrHome::withNotes();
      return;
    case CHAT_SALES_STARTED:
    case CHAT_SALES_STAR:
    case CHAT_SALES_END_SOON:
    case CHAT_SALES_ENDED:
      closeClicked();
      openSalesMission();
      return;
    case CHAT_CLUB_LEVEL:
    case CHAT_WEEKLY_PRIZE:
    case CHAT_MISSION_AUTO_START:
    case CHAT_SALES_AUTO_START:
      return;
  }
  // The kinds that get this far are about a member. The player's own events offer nothing to do,
  // while their own texts go on to the menu.
  const bool isOwn = line->userId == player().userId;
  if (m_isBusy || (isOwn && line->type != CHAT_TEXT)) return;
  m_isBusy = true;
  m_tapped = line;
  m_tappedY = y;
  askServer(m_kelpmoor->frManager->getRole(line->userId), this, &FrChat::onGetRoleCompleted, Wait::UNNOTICED);
}

void FrChat::onGetRoleCompleted(const Request& answered) {
  // Released before any return, or the polling would stand still.
  m_isBusy = false;
  if (!answered.isGranted() || !m_isOpen) return;
  const int role = m_kelpmoor->frManager->memberRole;
  // The CEO still gets the menu for a text whose writer has left the club, because it can be
  // deleted.
  const bool canDelete = m_tapped->type == CHAT_TEXT && club().role == CEO;
  if (role == LEFT && !canDelete)
    return tell(
        tr("{}님은 프랜차이즈 회원이 아닙니다.", "{} is not a franchise member.", m_tapped->nickName));
  openPopup<FrChatItemPopup>(this, m_tapped, role, m_tappedY);
}

void FrChat::deleteChat(FrChatInfo* line) {
  // Kept apart from m_tapped, which another tap may replace before the answer comes.
  m_deleted = line;
  askServer(m_kelpmoor->frManager->deleteChat(line->chatId), this, &FrChat::onDeleteChatCompleted);
}

// One that somebody else has deleted has gone, too.
void FrChat::onDeleteChatCompleted(const Request& answered) {
  if (answered.isRefused()) forgetLines();
  if (!answered.isGranted()) return answered.tellFailure();
  std::erase(manager->chatList, m_deleted);
  refreshList();
}
