/*
 * Shows two lists in one view, news and mailbox, whose entries belong to the managers and whose
 * numbers belong to the player. A tab that isn't marked as listed is asked for, and the last
 * answer it needs leads to showList(), which marks it; after that it is shown from memory. The
 * mailbox needs two answers in a row, events first and then presents. offersChanged() takes the
 * mark away again when a list no longer fits the numbers or the time.
 */
#include "news/News.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/Text.h"
#include "event/EventItemInfo.h"
#include "event/EventManager.h"
#include "news/NewsItemInfo.h"
#include "news/NewsManager.h"
#include "present/PresentItemInfo.h"
#include "present/PresentManager.h"
#include "shop/Feature.h"
#include "shop/StatusBar.h"
#include "user/UserManager.h"

namespace {

auto& news() {
  return m_kelpmoor->newsManager->news;
}
auto& presents() {
  return m_kelpmoor->presentManager->presents;
}
auto& events() {
  return m_kelpmoor->eventManager->events;
}
auto& counts() {
  return player().newCnt;
}

// As the list has them.
int waitingPresents() {
  return static_cast<int>(std::ranges::count_if(presents(), [](const auto& one) { return !one->claimed; }));
}
// An event without the level still gets a row in the list, but isn't counted as waiting.
int waitingEvents() {
  return static_cast<int>(
      std::ranges::count_if(events(), [](const auto& one) { return !one->claimed && one->hasLevel(); }));
}

}  // namespace

bool News::init() {
  if (!read("ccb/news/news.ccbi")) return false;
  m_tabs = engine::make<Tabs>(std::vector{button("btnNews"), button("btnMailbox")},
                              engine::Callback<int>(this, &News::tabPressed));
  return true;
}

void News::show(engine::Node* over) {
  ListScreen::show(over);
  // The tab has to be chosen first, because ask() picks its request by it.
  m_tabs->choose(NEWS);
  drawCnt();
  ask();
}

void News::closeClicked() {
  if (StatusBar* bar = statusBar()) bar->drawCnt();
  close();
}

void News::process() {
  for (MailboxRow* row : rows<MailboxRow>()) row->process();
}

// --- Tabs ---

// What was claimed stays in sight until the player has left the mailbox.
void News::tabPressed(int tab) {
  // The place belongs to the tab being left, so it is noted before choose() changes the tab and
  // before erased entries shorten the list.
  m_lists[m_tabs->chosen()].place = place();
  std::erase_if(presents(), [](const auto& present) { return present->claimed; });
  std::erase_if(events(), [](const auto& event) { return event->claimed; });
  m_tabs->choose(tab);
  // A listed tab is redrawn without the server.
  m_lists[tab].isListed ? showList() : ask();
}

void News::ask(Wait wait) {
  // Kept for the second request of the mailbox, which is sent only from the answer to the first.
  m_wait = wait;
  if (m_tabs->chosen() == NEWS) {
    askServer(m_kelpmoor->newsManager->getNewsList(), this, &News::onGetNewsListCompleted, wait);
  } else {
    askServer(m_kelpmoor->eventManager->getEventList(), this, &News::onGetEventListCompleted, wait);
  }
}

bool News::isOld(int tab) const {
  const double now = m_kelpmoor->userManager->getServerTimeSecs();
  // An end time of 0 means no end. With an end at 500 an entry is over from second 500 on.
  const auto isOver = [now](const auto& one) { return one->endTime > 0 && one->endTime <= now; };
  // Opening the news sets their number to 0, so anything above that has come since.
  if (tab == NEWS) return counts().news > 0 || std::ranges::any_of(news(), isOver);
  // The numbers were set from the lists when these arrived. If 3 presents wait in the list and the
  // number says 4, something has come that the list lacks.
  return counts().present != waitingPresents() || counts().event != waitingEvents();
}

void News::offersChanged() {
  const int open = m_tabs->chosen();
  // Only a list that is on screen has a place worth keeping; the new answer then scrolls back to
  // it.
  if (m_lists[open].isListed) m_lists[open].place = place();
  for (const int tab : {NEWS, MAILBOX})
    if (m_lists[tab].isListed && isOld(tab)) m_lists[tab].isListed = false;
  drawCnt();
  // Only the open tab is asked for now, without holding up the player; the other one waits until
  // it is chosen.
  if (!m_lists[open].isListed) ask(Wait::UNNOTICED);
}

void News::onGetNewsListCompleted() {
  counts().news = 0;
  showList();
}

void News::onGetEventListCompleted() {
  // The mailbox isn't marked as listed yet: if this second request fails, a tab that wasn't listed
  // is asked for anew.
  askServer(m_kelpmoor->presentManager->getPresentList(), this, &News::onGetPresentListCompleted, m_wait);
}

void News::onGetPresentListCompleted() {
  // Replaced by what the lists really hold, so that isOld() finds no difference until the numbers
  // change.
  counts().present = waitingPresents();
  counts().event = waitingEvents();
  showList();
}

void News::drawCnt() const {
  drawCount("sprNumber", counts().news);
  drawCount("sprNumber2", counts().event + counts().present);
}

// --- The list ---

void News::showList() {
  const int tab = m_tabs->chosen();
  m_lists[tab].isListed = true;
  // The rows have to exist before the list can go to its place and before the empty text is
  // decided on.
  fillList();
  goTo(m_lists[tab].place);
  label("labelTitle")->setText(tab == NEWS ? tr("새소식", "News") : tr("우편함", "Mailbox"));
  label("labelNoList")->setVisible(cellCount(nullptr) == 0);
  label("labelNoList")
      ->setText(tab == NEWS ? tr("새소식이 없습니다.", "There is no news.")
                            : tr("우편함이 비었습니다.", "There is no mail."));
  drawCnt();
}

int News::cellCount(engine::ListView* /*list*/) {
  // Presents and events share the mailbox, so their sizes add up; makeRow() has to divide the
  // index in the same way.
  return static_cast<int>(m_tabs->chosen() == NEWS ? news().size() : presents().size() + events().size());
}

engine::ListCell* News::makeRow(int index) {
  if (m_tabs->chosen() == NEWS) return engine::create<NewsItemInfo>(news()[index], index);
  // Presents come first: with 3 of them, index 2 is the last present and index 4 is event 1.
  const int firstEvent = static_cast<int>(presents().size());
  if (index < firstEvent) return engine::create<PresentItemInfo>(this, presents()[index]);
  return engine::create<EventItemInfo>(this, events()[index - firstEvent]);
}

const Feature& newsFeature() {
  static constexpr MenuButton buttons[] = {{"newsClicked", [] { openPopup<News>(); }}};
  static constexpr Feature feature{.buttons = buttons};
  return feature;
}
